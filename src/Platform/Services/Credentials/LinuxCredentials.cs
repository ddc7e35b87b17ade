/*
 * Reads, writes and clears secrets through libsecret, which reports a failure by handing out a
 * GLib error. The base class calls Load and Store; each builds a Key, the native hash table that
 * identifies the secret, makes one blocking call and passes the error to Check. Check turns it
 * into an exception, which the base class catches, so a missing library doesn't end the program.
 */
using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>The secret service of a Linux desktop, such as the GNOME keyring or KDE Wallet.</summary>
internal sealed unsafe partial class LinuxCredentials(string program) : ProtectedCredentials
{
    private const string Secret = "libsecret-1.so.0";
    private const string GLib = "libglib-2.0.so.0";

    protected override string? Load(string name)
    {
        using var key = new Key(program, name);
        var secret = secret_password_lookupv_sync(0, key.Table, 0, out var error);
        Check(error);
        // Without a match the pointer is 0, which gives null. Otherwise this copies the text, so
        // the native one can be freed next.
        var text = Marshal.PtrToStringUTF8(secret);
        secret_password_free(secret);
        return text;
    }

    protected override void Store(string name, string? secret)
    {
        using var key = new Key(program, name);
        nint error;
        // The return values go unused, as only the error tells of a failure: clearing a secret
        // that doesn't exist leaves it at 0.
        if (secret is null) secret_password_clearv_sync(0, key.Table, 0, out error);
        else secret_password_storev_sync(0, key.Table, null, $"{program}: {name}", secret, 0, out error);
        Check(error);
    }

    private static void Check(nint error)
    {
        if (error == 0) return;
        // The error struct has a domain, a code and a message.
        var message = Marshal.PtrToStringUTF8(Marshal.ReadIntPtr(error, 2 * sizeof(int)));
        // The message has been copied by now, and throwing first would leak the struct.
        g_error_free(error);
        throw new InvalidOperationException(message);
    }

    [LibraryImport(Secret)]
    private static partial nint secret_password_lookupv_sync(nint schema, nint attributes, nint cancellable, out nint error);

    [LibraryImport(Secret, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int secret_password_storev_sync(nint schema, nint attributes, string? collection, string label, string password, nint cancellable, out nint error);

    [LibraryImport(Secret)]
    private static partial int secret_password_clearv_sync(nint schema, nint attributes, nint cancellable, out nint error);

    [LibraryImport(Secret)]
    private static partial void secret_password_free(nint password);

    [LibraryImport(GLib)]
    private static partial void g_error_free(nint error);

    [LibraryImport(GLib)]
    private static partial nint g_hash_table_new(nint hash, nint equal);

    [LibraryImport(GLib)]
    private static partial int g_hash_table_insert(nint table, nint key, nint value);

    [LibraryImport(GLib)]
    private static partial void g_hash_table_unref(nint table);

    /// <summary>The attributes that identify a secret.</summary>
    private readonly struct Key : IDisposable
    {
        /// <summary>
        /// Native copies of two pairs, at 0 and 1, then at 2 and 3. The table holds only these
        /// pointers, so they must live as long as it does.
        /// </summary>
        private readonly nint[] _texts;

        public Key(string program, string name)
        {
            _texts = [.. new[] { "program", program, "name", name }.Select(Marshal.StringToCoTaskMemUTF8)];
            var library = NativeLibrary.Load(GLib);
            // These GLib functions compare texts by content; without them the table would compare
            // addresses.
            Table = g_hash_table_new(NativeLibrary.GetExport(library, "g_str_hash"), NativeLibrary.GetExport(library, "g_str_equal"));
            g_hash_table_insert(Table, _texts[0], _texts[1]);
            g_hash_table_insert(Table, _texts[2], _texts[3]);
        }

        public nint Table { get; }

        public void Dispose()
        {
            // The table was made without functions that free its entries, so the texts are freed
            // here, after it.
            g_hash_table_unref(Table);
            foreach (var text in _texts) Marshal.FreeCoTaskMem(text);
        }
    }
}
