using System.Globalization;
using Quenta.Audio;

namespace Quenta.Listen;

/// <summary>What is known about the notes of a hand after a stroke, and whether it struck them.</summary>
/// <param name="Facts">The facts about all harmonics, one after the other.</param>
/// <param name="Notes">The number of notes.</param>
internal sealed record Example(float[] Facts, int Notes, bool IsStruck);

/// <summary>Learns from examples how much each vote counts.</summary>
internal sealed class VoterTraining
{
    private const int Voters = 16;
    private const int Rounds = 20;
    private const int Batch = 256;
    private const double Pace = .01;

    /// <summary>How much worse it is to miss a struck note than to count a forgotten one.</summary>
    private const double Kindness = 1.8;

    /// <summary>Keeps the numbers small, so that no single fact decides.</summary>
    private const double Decay = 1e-5;

    // For each voter its weight, its offset, and the weight of each fact. The last number is the bias.
    private const int Size = 2 + HandVotes.Facts;
    private readonly double[] _numbers = new double[Voters * Size + 1];
    private readonly double[] _slopes = new double[Voters * Size + 1];
    private readonly double[] _means = new double[Voters * Size + 1];
    private readonly double[] _squares = new double[Voters * Size + 1];
    private int _steps;

    /// <summary>Learns from examples, and writes the result as the other half of <see cref="HandVotes"/>.</summary>
    public static void Write(string file, Example[] examples)
    {
        var (voters, bias) = new VoterTraining().Learn(examples);
        File.WriteAllText(file, string.Create(CultureInfo.InvariantCulture, $$"""
            namespace Quenta.Audio;

            // Written by tools/Listen --learn.
            public sealed partial class HandVotes
            {
                private const float Bias = {{bias:0.###}}f;

                /// <summary>For each voter the weight of its vote, its offset, and the weight of each fact.</summary>
                private static readonly float[][] Voters =
                [
            {{string.Join('\n', voters.Select(voter => $"        [{string.Join(", ", voter.Select(Number))}],"))}}
                ];
            }

            """));

        static string Number(float number) => string.Create(CultureInfo.InvariantCulture, $"{number:0.###}f");
    }

    private (float[][] Voters, float Bias) Learn(Example[] examples)
    {
        var random = new Random(1);
        for (var i = 0; i < _numbers.Length - 1; i++) _numbers[i] = i % Size == 1 ? 0 : 1.2 * (random.NextDouble() - .5);
        // It doesn't matter how many examples there are of each kind.
        var struck = examples.Count(example => example.IsStruck);
        double[] weights = [.5 * examples.Length / (examples.Length - struck), .5 * Kindness * examples.Length / struck];
        for (var round = 0; round < Rounds; round++)
        {
            random.Shuffle(examples);
            var pace = Pace * (1 - (double)round / Rounds);
            foreach (var batch in examples.Chunk(Batch))
            {
                foreach (var example in batch) Study(example, weights[example.IsStruck ? 1 : 0] / batch.Length);
                Improve(pace);
            }
        }
        return ([.. _numbers.SkipLast(1).Select(number => (float)number).Chunk(Size)], (float)_numbers[^1]);
    }

    /// <summary>Adds how much each number contributes to the error.</summary>
    private void Study(Example example, double weight)
    {
        var harmonics = example.Facts.Length / HandVotes.Facts;
        Span<double> opinions = stackalloc double[harmonics * Voters];
        double votes = 0;
        for (var harmonic = 0; harmonic < harmonics; harmonic++)
        {
            var facts = example.Facts.AsSpan(harmonic * HandVotes.Facts, HandVotes.Facts);
            for (var voter = 0; voter < Voters; voter++)
            {
                var numbers = _numbers.AsSpan(voter * Size, Size);
                var sum = numbers[1];
                for (var i = 0; i < facts.Length; i++) sum += numbers[2 + i] * facts[i];
                votes += numbers[0] * (opinions[harmonic * Voters + voter] = Math.Tanh(sum));
            }
        }
        var error = weight * (1 / (1 + Math.Exp(-votes / example.Notes - _numbers[^1])) - (example.IsStruck ? 1 : 0));
        _slopes[^1] += error;
        for (var harmonic = 0; harmonic < harmonics; harmonic++)
        {
            var facts = example.Facts.AsSpan(harmonic * HandVotes.Facts, HandVotes.Facts);
            for (var voter = 0; voter < Voters; voter++)
            {
                var opinion = opinions[harmonic * Voters + voter];
                var slopes = _slopes.AsSpan(voter * Size, Size);
                slopes[0] += error / example.Notes * opinion;
                var slope = error / example.Notes * _numbers[voter * Size] * (1 - opinion * opinion);
                slopes[1] += slope;
                for (var i = 0; i < facts.Length; i++) slopes[2 + i] += slope * facts[i];
            }
        }
    }

    /// <summary>Moves each number against its slope, with the Adam method.</summary>
    private void Improve(double pace)
    {
        const double memory = .9, longMemory = .999;
        _steps++;
        for (var i = 0; i < _numbers.Length; i++)
        {
            var slope = _slopes[i] + Decay * _numbers[i];
            _means[i] = memory * _means[i] + (1 - memory) * slope;
            _squares[i] = longMemory * _squares[i] + (1 - longMemory) * slope * slope;
            _numbers[i] -= pace * _means[i] / (1 - Math.Pow(memory, _steps)) / (Math.Sqrt(_squares[i] / (1 - Math.Pow(longMemory, _steps))) + 1e-8);
        }
        Array.Clear(_slopes);
    }
}
