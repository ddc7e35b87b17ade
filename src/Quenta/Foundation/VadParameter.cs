namespace Quenta.Foundation;

/// <summary>One named value of an event: a text, a whole number or a fraction.</summary>
public readonly record struct VadParameter
{
    public VadParameter(string name, string value) => (Name, Value) = (name, value);

    public VadParameter(string name, long value) => (Name, Value) = (name, value);

    public VadParameter(string name, double value) => (Name, Value) = (name, value);

    public string Name { get; }

    public object Value { get; }
}
