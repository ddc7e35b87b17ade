/*
 * Keeps a count of real microphones up to date through a thread of PulseAudio's library. Connect
 * starts that thread; when the connection is ready, Follow subscribes to changes and requests the
 * list of sources, Ask requests it again after a change, and Hear counts the entries. The
 * callbacks leave their result in one native Answer, which AreThere reads without waiting for the
 * server. AreThere also rebuilds a lost connection, so its calls must not overlap with each other
 * or with Dispose.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>
/// Asks PulseAudio whether there is a microphone. ALSA doesn't say: when the last one is unplugged, the server lets programs record
/// the loudspeakers instead.
/// </summary>
internal sealed unsafe partial class PulseMicrophones : IDisposable
{
    private const string Pulse = "libpulse.so.0";
    private const int StartNoServer = 1;
    private const int Ready = 4;
    private const int ChangesOfSources = 2;
    private const uint None = uint.MaxValue;

    private readonly string? _server;
    /// <summary>
    /// Native memory keeps its address, so PulseAudio can hold this pointer while the garbage
    /// collector moves other objects. Dispose has to free it.
    /// </summary>
    private readonly Answer* _answer = (Answer*)NativeMemory.Alloc((nuint)sizeof(Answer));
    private IntPtr _loop;
    private IntPtr _context;

    /// <param name="server">The server's address; null for the user's own server.</param>
    public PulseMicrophones(string? server = null)
    {
        _server = server;
        Connect();
    }

    /// <summary>Also true while no server has answered; after that it follows every change.</summary>
    public bool AreThere
    {
        get
        {
            // The server has stopped, or it was still starting and refused the connection.
            if (Volatile.Read(ref _answer->IsLost))
            {
                // Follow only sets the flag, because the loop can't be stopped from its own
                // thread. The thread that asks does it here.
                Disconnect();
                Connect();
            }
            return Volatile.Read(ref _answer->Found) > 0;
        }
    }

    public void Dispose()
    {
        // Disconnecting can still call Follow, which writes to the answer, so that memory is freed
        // last.
        Disconnect();
        NativeMemory.Free(_answer);
    }

    /// <summary>
    /// The answer is reset while no loop thread runs, and the callbacks are set before connecting,
    /// so that no change of state is missed. The loop starts last.
    /// </summary>
    private void Connect()
    {
        *_answer = new Answer { Found = 1 };
        _loop = pa_threaded_mainloop_new();
        _context = pa_context_new(pa_threaded_mainloop_get_api(_loop), "Quenta");
        pa_context_set_state_callback(_context, &Follow, _answer);
        pa_context_set_subscribe_callback(_context, &Ask, _answer);
        _ = pa_context_connect(_context, _server, StartNoServer, IntPtr.Zero);
        _ = pa_threaded_mainloop_start(_loop);
    }

    private void Disconnect()
    {
        // This waits for the loop's thread to end, so the calls after it need no lock, and Connect
        // can reset the answer.
        pa_threaded_mainloop_stop(_loop);
        pa_context_disconnect(_context);
        pa_context_unref(_context);
        pa_threaded_mainloop_free(_loop);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Follow(IntPtr context, Answer* answer)
    {
        var state = pa_context_get_state(context);
        if (state > Ready) Volatile.Write(ref answer->IsLost, true);
        if (state != Ready) return;
        // Subscribing comes before listing: a microphone plugged in between the two still leads to
        // Ask. Unref gives up only our reference; the request itself goes on.
        pa_operation_unref(pa_context_subscribe(context, ChangesOfSources, IntPtr.Zero, IntPtr.Zero));
        pa_operation_unref(pa_context_get_source_info_list(context, &Hear, answer));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ask(IntPtr context, int change, uint source, Answer* answer) =>
        pa_operation_unref(pa_context_get_source_info_list(context, &Hear, answer));

    /// <summary>Called for each source, and once more after the last.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Hear(IntPtr context, Source* source, int end, Answer* answer)
    {
        if (end == 0)
        {
            if (source->MonitorOf == None) answer->Counted++;
            return;
        }
        // A positive end closes the list; a negative one reports an error and leaves Found as it
        // was. With two microphones and one monitor, Counted reaches 2 and so does Found. With
        // only the monitor left, Found becomes 0 and AreThere turns false.
        if (end > 0) Volatile.Write(ref answer->Found, answer->Counted);
        answer->Counted = 0;
    }

    [LibraryImport(Pulse)]
    private static partial IntPtr pa_threaded_mainloop_new();

    [LibraryImport(Pulse)]
    private static partial IntPtr pa_threaded_mainloop_get_api(IntPtr loop);

    [LibraryImport(Pulse)]
    private static partial int pa_threaded_mainloop_start(IntPtr loop);

    [LibraryImport(Pulse)]
    private static partial void pa_threaded_mainloop_stop(IntPtr loop);

    [LibraryImport(Pulse)]
    private static partial void pa_threaded_mainloop_free(IntPtr loop);

    [LibraryImport(Pulse, StringMarshalling = StringMarshalling.Utf8)]
    private static partial IntPtr pa_context_new(IntPtr api, string name);

    [LibraryImport(Pulse, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int pa_context_connect(IntPtr context, string? server, int flags, IntPtr api);

    [LibraryImport(Pulse)]
    private static partial int pa_context_get_state(IntPtr context);

    [LibraryImport(Pulse)]
    private static partial void pa_context_set_state_callback(IntPtr context, delegate* unmanaged[Cdecl]<IntPtr, Answer*, void> changed, Answer* answer);

    [LibraryImport(Pulse)]
    private static partial void pa_context_set_subscribe_callback(IntPtr context, delegate* unmanaged[Cdecl]<IntPtr, int, uint, Answer*, void> changed, Answer* answer);

    [LibraryImport(Pulse)]
    private static partial IntPtr pa_context_subscribe(IntPtr context, int changes, IntPtr subscribed, IntPtr user);

    [LibraryImport(Pulse)]
    private static partial IntPtr pa_context_get_source_info_list(IntPtr context, delegate* unmanaged[Cdecl]<IntPtr, Source*, int, Answer*, void> hear, Answer* answer);

    [LibraryImport(Pulse)]
    private static partial void pa_operation_unref(IntPtr operation);

    [LibraryImport(Pulse)]
    private static partial void pa_context_disconnect(IntPtr context);

    [LibraryImport(Pulse)]
    private static partial void pa_context_unref(IntPtr context);

    private struct Answer
    {
        /// <summary>
        /// The running total of a list still arriving. Only the loop's thread uses it while the
        /// loop runs, so it needs no Volatile, and readers of Found never see a partial count.
        /// </summary>
        public int Counted;
        public int Found;
        public bool IsLost;
    }

    /// <summary>The part of pa_source_info used here, on a 64-bit machine.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct Source
    {
        /// <summary>The loudspeakers that this source records, if any.</summary>
        [FieldOffset(308)]
        public uint MonitorOf;
    }
}
