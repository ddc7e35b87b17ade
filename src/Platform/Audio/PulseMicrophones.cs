using System.Runtime.InteropServices;

namespace Quenta.Platform;

/// <summary>
/// Asks PulseAudio whether it has a microphone. ALSA doesn't tell: when the last one is unplugged, the server lets who records hear
/// what the loudspeakers play.
/// </summary>
internal sealed unsafe partial class PulseMicrophones : IDisposable
{
    private const string Pulse = "libpulse.so.0";
    private const int StartNoServer = 1;
    private const int Ready = 4;
    private const uint None = uint.MaxValue;

    private readonly IntPtr _loop;
    private readonly IntPtr _context;
    private readonly Answer* _answer;

    /// <param name="server">Its address; the user's own when there is none.</param>
    public PulseMicrophones(string? server = null)
    {
        _answer = (Answer*)NativeMemory.AllocZeroed((nuint)sizeof(Answer));
        _answer->Found = 1;
        _loop = pa_threaded_mainloop_new();
        _context = pa_context_new(pa_threaded_mainloop_get_api(_loop), "Quenta");
        _ = pa_context_connect(_context, server, StartNoServer, IntPtr.Zero);
        _ = pa_threaded_mainloop_start(_loop);
    }

    /// <summary>As the server said when it was asked last, which each call does anew. True until it has answered.</summary>
    public bool AreThere
    {
        get
        {
            pa_threaded_mainloop_lock(_loop);
            if (pa_context_get_state(_context) == Ready && !_answer->IsAwaited)
            {
                _answer->IsAwaited = true;
                _answer->Counted = 0;
                pa_operation_unref(pa_context_get_source_info_list(_context, &Hear, _answer));
            }
            var found = _answer->Found;
            pa_threaded_mainloop_unlock(_loop);
            return found > 0;
        }
    }

    public void Dispose()
    {
        pa_threaded_mainloop_stop(_loop);
        pa_context_disconnect(_context);
        pa_context_unref(_context);
        pa_threaded_mainloop_free(_loop);
        NativeMemory.Free(_answer);
    }

    /// <summary>Called for each source, and once more after the last.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(System.Runtime.CompilerServices.CallConvCdecl)])]
    private static void Hear(IntPtr context, Source* source, int end, Answer* answer)
    {
        if (end == 0)
        {
            if (source->MonitorOf == None) answer->Counted++;
            return;
        }
        answer->IsAwaited = false;
        if (end > 0) answer->Found = answer->Counted;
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

    [LibraryImport(Pulse)]
    private static partial void pa_threaded_mainloop_lock(IntPtr loop);

    [LibraryImport(Pulse)]
    private static partial void pa_threaded_mainloop_unlock(IntPtr loop);

    [LibraryImport(Pulse, StringMarshalling = StringMarshalling.Utf8)]
    private static partial IntPtr pa_context_new(IntPtr api, string name);

    [LibraryImport(Pulse, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int pa_context_connect(IntPtr context, string? server, int flags, IntPtr api);

    [LibraryImport(Pulse)]
    private static partial int pa_context_get_state(IntPtr context);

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
        public bool IsAwaited;
        public int Counted;
        public int Found;
    }

    /// <summary>The part of pa_source_info that counts, on a machine of 64 bits.</summary>
    [StructLayout(LayoutKind.Explicit)]
    private struct Source
    {
        /// <summary>The loudspeakers whose sound it gives.</summary>
        [FieldOffset(308)]
        public uint MonitorOf;
    }
}
