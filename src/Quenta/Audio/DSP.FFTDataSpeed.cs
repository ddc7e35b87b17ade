/*
 * Computes a radix-2 transform in the buffer that also holds its input. The caller fills data,
 * calls Transform and reads the result from the same array, so the input must be written again
 * before each call. Transform first reorders the values, then merges blocks of doubling size with
 * the factors prepared by the constructor. The result isn't divided by the length.
 */
using System.Numerics;

namespace Quenta.Audio;

public sealed partial class DSP
{
    /// <summary>An in-place Fourier transform of a fixed length, which must be a power of two.</summary>
    public sealed class FFTDataSpeed
    {
        /// <summary>Real and imaginary parts alternate.</summary>
        public readonly float[] data;

        private readonly float[] _turns;

        public FFTDataSpeed(int length)
        {
            if (!BitOperations.IsPow2(length)) throw new ArgumentException($"{length} is no power of two", nameof(length));
            Length = length;
            data = new float[2 * length];
            _turns = new float[2 * length];
            // Cosine and sine of each step of a full turn; at length 8, index 2 holds (0, 1). The
            // angle is positive, so imaginary parts have the opposite sign of the common forward
            // convention, while the power of real input is the same.
            for (var i = 0; i < length; i++) (_turns[2 * i + 1], _turns[2 * i]) = MathF.SinCos(2 * MathF.PI * i / length);
        }

        public int Length { get; }

        public void Transform()
        {
            Reorder();
            for (var size = 2; size <= Length; size *= 2)
            {
                var half = size / 2;
                // Smaller blocks take larger steps through the same table of turns.
                var stride = Length / size;
                for (var start = 0; start < Length; start += size)
                {
                    for (var k = 0; k < half; k++)
                    {
                        // These are float indices, two per value: with size 4, start 0 and k 1, a
                        // is 2 and b is 6, which are values 1 and 3.
                        int a = 2 * (start + k), b = a + size, turn = 2 * k * stride;
                        float cos = _turns[turn], sin = _turns[turn + 1];
                        var re = data[b] * cos - data[b + 1] * sin;
                        var im = data[b] * sin + data[b + 1] * cos;
                        // Both b entries are written first, because they need the old a.
                        data[b] = data[a] - re;
                        data[b + 1] = data[a + 1] - im;
                        data[a] += re;
                        data[a + 1] += im;
                    }
                }
            }
        }

        /// <summary>Moves each value to the index with the same bits in reverse order.</summary>
        private void Reorder()
        {
            // j counts upwards with its bits mirrored, carrying from the highest bit down: for
            // length 8, it runs 4, 2, 6, 1, 5, 3, 7.
            for (int i = 1, j = 0; i < Length; i++)
            {
                var bit = Length / 2;
                for (; (j & bit) != 0; bit /= 2) j ^= bit;
                j ^= bit;
                // Swaps each pair once; a second swap would undo the first.
                if (i >= j) continue;
                (data[2 * i], data[2 * j]) = (data[2 * j], data[2 * i]);
                (data[2 * i + 1], data[2 * j + 1]) = (data[2 * j + 1], data[2 * i + 1]);
            }
        }
    }
}
