using System.Net.Sockets;

namespace Quenta.Server.Accounts;

/// <summary>Tells by their internet addresses which requests may come from the same person.</summary>
public static class Internet
{
    /// <summary>The address of the sender. All IPv6 addresses of a household usually have the same one.</summary>
    public static string Machine(HttpContext context) => context.Connection.RemoteIpAddress switch
    {
        null => "",
        // Providers give a household countless addresses that start with the same 7 bytes, or even with the same 6.
        { AddressFamily: AddressFamily.InterNetworkV6, IsIPv4MappedToIPv6: false } address when address.GetAddressBytes() is var bytes =>
            $"{Convert.ToHexString(bytes, 0, 6)}/{bytes[6]:X2}",
        var address => address.MapToIPv4().ToString(),
    };

    /// <summary>
    /// One household that has many networks, or up to 256 with one. So these machines wait for each other, but it takes many wrong passwords
    /// to lock out all of them.
    /// </summary>
    public static string Neighborhood(string machine) => machine.Split('/')[0];
}
