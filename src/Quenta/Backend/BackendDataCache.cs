namespace Quenta.Backend;

/// <summary>What is known of the player's friends and their activity.</summary>
public sealed partial class BackendDataCache;
