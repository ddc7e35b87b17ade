/*
 * Finds, deletes and adds passwords in the keychain, each identified by the program as its service
 * and the secret's name as its account. Load and Store both start with Find, which hands them a
 * reference to the item that they must release. Check turns a failure into an exception, which the
 * base class catches.
 */
using System.Runtime.InteropServices;
using System.Text;

namespace Quenta.Platform;

/// <summary>The keychain of macOS.</summary>
internal sealed unsafe partial class MacCredentials(string program) : ProtectedCredentials
{
    private const string Security = "/System/Library/Frameworks/Security.framework/Security";
    private const string Foundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";
    private const int NotFound = -25300;

    private readonly byte[] _service = Encoding.UTF8.GetBytes(program);

    protected override string? Load(string name)
    {
        if (!Find(name, out var secret, out var item)) return null;
        CFRelease(item);
        return secret;
    }

    protected override void Store(string name, string? secret)
    {
        // An existing item is deleted first, because adding a second one with the same service and
        // account fails as a duplicate.
        if (Find(name, out _, out var item))
        {
            var removed = SecKeychainItemDelete(item);
            // Released before the check, since that may throw.
            CFRelease(item);
            Check(removed);
        }
        if (secret is null) return;
        var account = Encoding.UTF8.GetBytes(name);
        var bytes = Encoding.UTF8.GetBytes(secret);
        // The lengths count UTF-8 bytes, not characters: "é" has 2. The last null means that no
        // reference to the new item is wanted.
        Check(SecKeychainAddGenericPassword(0, (uint)_service.Length, _service, (uint)account.Length, account, (uint)bytes.Length, bytes, null));
    }

    /// <summary>
    /// False only if there is no such item; then the secret is null and there is nothing to
    /// release. Any other failure throws.
    /// </summary>
    private bool Find(string name, out string? secret, out nint item)
    {
        var account = Encoding.UTF8.GetBytes(name);
        var status = SecKeychainFindGenericPassword(0, (uint)_service.Length, _service, (uint)account.Length, account, out var length, out var data, out item);
        secret = null;
        if (status == NotFound) return false;
        Check(status);
        // Copies the bytes into a string before the keychain's buffer is freed.
        secret = Encoding.UTF8.GetString((byte*)data, (int)length);
        _ = SecKeychainItemFreeContent(0, data);
        return true;
    }

    private static void Check(int status)
    {
        if (status != 0) throw new InvalidOperationException($"the keychain answers {status}");
    }

    [LibraryImport(Security)]
    private static partial int SecKeychainFindGenericPassword(nint keychain, uint serviceLength, byte[] service,
        uint accountLength, byte[] account, out uint length, out nint data, out nint item);

    [LibraryImport(Security)]
    private static partial int SecKeychainAddGenericPassword(nint keychain, uint serviceLength, byte[] service,
        uint accountLength, byte[] account, uint length, byte[] data, nint* item);

    [LibraryImport(Security)]
    private static partial int SecKeychainItemDelete(nint item);

    [LibraryImport(Security)]
    private static partial int SecKeychainItemFreeContent(nint attributes, nint data);

    [LibraryImport(Foundation)]
    private static partial void CFRelease(nint item);
}
