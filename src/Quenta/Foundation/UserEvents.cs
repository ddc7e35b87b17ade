namespace Quenta.Foundation;

/// <summary>Events that wait to be sent, each as JSON.</summary>
public sealed class UserEvents
{
    public List<string> events = [];
}
