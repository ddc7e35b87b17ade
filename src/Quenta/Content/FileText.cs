using System.IO.Compression;

namespace Quenta.Content;

/// <summary>
/// The text of a catalogue file. Most of it is never needed. So after loading it is compressed in blocks that can be read one by
/// one, which takes a twentieth of the memory.
/// </summary>
internal sealed class FileText(ReadOnlyMemory<byte> text)
{
    private const int BlockSize = 1 << 18;

    private volatile Form _form = new(text, []);

    /// <summary>The last block read: scores are mostly read in order.</summary>
    private volatile Block? _latest;

    public ReadOnlyMemory<byte> Slice(int start, int length)
    {
        var form = _form;
        if (form.Blocks.Length == 0) return form.Whole.Slice(start, length);
        var slice = new byte[length];
        for (var done = 0; done < length;)
        {
            var (block, at) = Math.DivRem(start + done, BlockSize);
            if (_latest is not { } latest || latest.Index != block) _latest = latest = new Block(block, Unpack(form.Blocks[block]));
            var part = latest.Text.AsSpan(at);
            part = part[..Math.Min(part.Length, length - done)];
            part.CopyTo(slice.AsSpan(done));
            done += part.Length;
        }
        return slice;
    }

    /// <summary>Can be called from any thread, even while others read.</summary>
    public void Pack()
    {
        var whole = _form.Whole;
        if (whole.Length <= BlockSize) return;
        var blocks = new byte[(whole.Length + BlockSize - 1) / BlockSize][];
        for (var i = 0; i < blocks.Length; i++) blocks[i] = Pack(whole[(i * BlockSize)..Math.Min((i + 1) * BlockSize, whole.Length)].Span);
        _form = new Form(default, blocks);
    }

    private static byte[] Pack(ReadOnlySpan<byte> block)
    {
        using var packed = new MemoryStream();
        using (var packing = new DeflateStream(packed, CompressionLevel.Fastest)) packing.Write(block);
        return packed.ToArray();
    }

    private static byte[] Unpack(byte[] block)
    {
        using var unpacking = new DeflateStream(new MemoryStream(block), CompressionMode.Decompress);
        var text = new byte[BlockSize];
        var length = unpacking.ReadAtLeast(text, BlockSize, throwOnEndOfStream: false);
        return length == BlockSize ? text : text[..length];
    }

    private sealed record Form(ReadOnlyMemory<byte> Whole, byte[][] Blocks);

    private sealed record Block(int Index, byte[] Text);
}
