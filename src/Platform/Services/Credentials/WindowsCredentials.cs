/*
 * Keeps each secret in a file of its own, encrypted by Windows for the current user; the base
 * class catches what Load and Store throw.
 */
using System.Runtime.Versioning;
using System.Security.Cryptography;
using System.Text;

namespace Quenta.Platform;

/// <summary>Files that only this Windows user can decrypt.</summary>
[SupportedOSPlatform("windows")]
internal sealed class WindowsCredentials(string folder) : ProtectedCredentials
{
    protected override string? Load(string name) => File.Exists(FileOf(name))
        ? Encoding.UTF8.GetString(ProtectedData.Unprotect(File.ReadAllBytes(FileOf(name)), null, DataProtectionScope.CurrentUser))
        : null;

    protected override void Store(string name, string? secret)
    {
        if (secret is null) File.Delete(FileOf(name));
        else File.WriteAllBytes(FileOf(name), ProtectedData.Protect(Encoding.UTF8.GetBytes(secret), null, DataProtectionScope.CurrentUser));
    }

    /// <summary>
    /// The name becomes part of a file name, so it may hold only characters allowed there.
    /// </summary>
    private string FileOf(string name) => Path.Combine(folder, name + ".credential");
}
