/*
 * Turns the callback of SDL's save dialog into a task: Ask passes a handle to the pending answer
 * through native code, and Answer completes it.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Quenta.Platform;

/// <summary>The system's dialog that asks where to save a file.</summary>
internal static unsafe class SaveDialog
{
    /// <summary>Starts in the player's pictures folder.</summary>
    public static Task<string?> Ask(string name)
    {
        // Without this option, the code that awaits the path could run inside the native callback.
        var answer = new TaskCompletionSource<string?>(TaskCreationOptions.RunContinuationsAsynchronously);
        // The handle keeps the answer from being collected while only native code refers to it;
        // Answer must free it, exactly once.
        SDL_ShowSaveFileDialog(&Answer, GCHandle.ToIntPtr(GCHandle.Alloc(answer)), SDL_GetKeyboardFocus(), null, 0,
            Path.Combine(SDL_GetUserFolder(SDL_Folder.SDL_FOLDER_PICTURES) ?? "", name));
        return answer.Task;
    }

    /// <summary>May be called on any thread.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Answer(nint self, byte** files, int filter)
    {
        var handle = GCHandle.FromIntPtr(self);
        var answer = (TaskCompletionSource<string?>)handle.Target!;
        handle.Free();
        if (files is null) answer.SetException(new IOException("Nobody can be asked where to save: " + SDL_GetError()));
        else answer.SetResult(Marshal.PtrToStringUTF8((nint)files[0]));
    }
}
