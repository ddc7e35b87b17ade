namespace Quenta.Foundation;

/// <summary>A named value of an event: a string, an integer or a fraction.</summary>
public readonly record struct VadParameter
{
    public VadParameter(string name, string value) => (Name, Value) = (name, value);

    public VadParameter(string name, long value) => (Name, Value) = (name, value);

    public VadParameter(string name, double value) => (Name, Value) = (name, value);

    public string Name { get; }

    public object Value { get; }
}
