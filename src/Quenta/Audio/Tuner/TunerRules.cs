using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>
/// Interprets the tuner's readings: which string is played, its distance from the right pitch, and when it is in tune. The tuner either
/// follows the played string, or stays with the selected one. In guided mode, it selects one string after the other.
/// </summary>
public sealed class TunerRules : ITunerDelegate
{
    private const int ScoreLoss = 5;

    /// <summary>Counts readings, not time, because several of them may arrive within one frame.</summary>
    private const int ScoreGain = 9;
    private const int ReadingsToFollow = 10;

    /// <summary>A selected string plays its note. The tuner ignores it for this long.</summary>
    public const double SecondsDeaf = 1.3;
    private const int WrongReadings = 150;

    private readonly bool _isGuided;
    private double _deafUntil;
    private int _silentReadings = 100;
    private string _name = "";
    private int _otherNames;
    private double _cents;
    private int _wrongCount;
    private TunedString? _next;
    private TunedString? _lastTuned;
    private bool _looksForNext = true;
    private bool _hasHeard;

    public TunerRules(bool isGuided = false)
    {
        _isGuided = isGuided;
        IsAutomatic = !isGuided;
    }

    /// <summary>A string was selected, and its note must be played.</summary>
    public event Action<TunedString>? Selected;

    public event Action<TunedString>? Tuned;

    /// <summary>Automatic mode was switched on or off.</summary>
    public event Action<bool>? Switched;

    /// <summary>A pitch was heard for the first time.</summary>
    public event Action? FirstHeard;

    /// <summary>From the lowest string to the highest.</summary>
    public IReadOnlyList<TunedString> Strings { get; } = [.. AudioController.ebgdaeNames.Select(name => new TunedString(name))];

    /// <summary>The selected string. In automatic mode, it is remembered but not used.</summary>
    public TunedString? Selection { get; private set; }

    /// <summary>Follows any string that is played.</summary>
    public bool IsAutomatic { get; private set; }

    /// <summary>The detected string and its distance in cents; null in silence, or if it isn't the selected one.</summary>
    public (TunedString String, double Cents)? Heard { get; private set; }

    /// <summary>The string is close enough to its pitch, and only has to keep ringing. The tolerance grows after a while.</summary>
    public bool IsRight => Heard is var (heard, cents) && (int)Math.Abs(cents) <= (heard.Score > 50 ? 9 : 7);

    /// <summary>The progress of the current string, from 0 to 1.</summary>
    public float Progress => Math.Min(Strings.Max(each => each.Score), TunedString.InTuneScore) / (float)TunedString.InTuneScore;

    /// <summary>The note of a selected string is playing, so nothing that is heard counts.</summary>
    public bool IsDeaf => FrameTime.Now < _deafUntil;

    private bool IsFree => IsAutomatic || Selection is null;

    private string Lock => IsFree ? "" : Selection!.Name;

    /// <summary>The player has pressed a string's button. Selects the string, or returns to automatic mode if it was already selected.</summary>
    public void Press(TunedString pressed)
    {
        if (pressed == Selection && !IsAutomatic && !_isGuided)
        {
            Selection = null;
            SetAutomatic(true);
        }
        else Select(pressed);
    }

    /// <summary>When automatic mode is switched off without a selected string, the tuner uses the lowest one.</summary>
    public void SetAutomatic(bool isAutomatic)
    {
        if (IsAutomatic != isAutomatic) Switched?.Invoke(isAutomatic);
        IsAutomatic = isAutomatic;
        if (!isAutomatic) Selection ??= Strings[0];
        foreach (var each in Strings) each.IsHighlighted = !isAutomatic && each == Selection;
    }

    /// <summary>A reading in which there is no note.</summary>
    public void HearSilence()
    {
        if (IsDeaf) return;
        _wrongCount = Math.Max(0, _wrongCount - 1);
        LoseScore();
        Calm();
        if (++_silentReadings <= ReadingsToFollow) return;
        if (_isGuided) GoOn();
        Follow("", 0);
    }

    /// <summary>Stops listening.</summary>
    public void Stop() => _deafUntil = double.PositiveInfinity;

    string ITunerDelegate.AudioControllerDidReceiveTunerData(AudioController audioController, double frequency, double amplitude,
        double cents, string closestNoteName, string actualClosestNoteName, double actualClosestNoteCents)
    {
        if (!IsDeaf)
        {
            if (!_hasHeard) FirstHeard?.Invoke();
            _hasHeard = true;
            _wrongCount = Math.Max(0, _wrongCount - 1);
            if (IsFree) Follow(closestNoteName, cents);
            else if (Math.Abs(cents) >= 300) HearWrongString(actualClosestNoteName, actualClosestNoteCents);
            else
            {
                if (closestNoteName == Selection!.Name) Follow(closestNoteName, cents);
                Calm();
            }
        }
        return Lock;
    }

    void ITunerDelegate.AudioControllerDidReceiveEmptyTunerData(AudioController audioController) => HearSilence();

    private void Select(TunedString chosen)
    {
        Selection = chosen;
        chosen.IsInTune = false;
        foreach (var each in Strings) each.Score = 0;
        SetAutomatic(false);
        Heard = null;
        _deafUntil = FrameTime.Now + SecondsDeaf;
        Selected?.Invoke(chosen);
    }

    private void LoseScore()
    {
        foreach (var each in Strings) each.Score = Math.Max(0, each.Score - ScoreLoss);
    }

    private void Follow(string name, double cents)
    {
        // Overtones flicker, so another string must be heard for a while. Until then, it has no effect.
        if (name != _name)
        {
            if (++_otherNames < ReadingsToFollow) return;
            _cents = cents;
        }
        _otherNames = 0;
        _silentReadings = 0;
        _name = name;
        if (name.Length > 0) LoseScore();
        _cents += (cents - _cents) * .25;
        Heard = null;
        foreach (var each in Strings)
        {
            if (each.Name == name && (IsFree || each == Selection)) Tune(each);
            else
            {
                if (each.Name != name) each.Score /= 2;
                each.IsHighlighted = !IsAutomatic && each == Selection;
            }
        }
    }

    private void Tune(TunedString heard)
    {
        Heard = (heard, _cents);
        heard.IsHighlighted = true;
        if (IsRight) heard.Score += ScoreGain;
        if (heard.Score <= 0) heard.IsInTune = false;
        if (heard.Score < TunedString.InTuneScore) return;

        var isNew = !heard.IsInTune;
        heard.IsInTune = true;
        if (isNew) Tuned?.Invoke(heard);
        if (IsFree || !_isGuided) return;
        _lastTuned = heard;
        _next = NextAfter(heard);
        _looksForNext |= _next is null;
    }

    private TunedString? NextAfter(TunedString tuned)
    {
        var at = Array.IndexOf(AudioController.ebgdaeNames, tuned.Name);
        return Enumerable.Range(1, Strings.Count - 1).Select(i => Strings[(at + i) % Strings.Count]).FirstOrDefault(each => !each.IsInTune);
    }

    /// <summary>In guided mode, continues with the next string as soon as there is silence.</summary>
    private void GoOn()
    {
        if (_next is { } next)
        {
            _next = null;
            if (_lastTuned is null or { IsInTune: true }) Select(next);
        }
        else if (_looksForNext)
        {
            _looksForNext = false;
            if (Strings.FirstOrDefault(each => !each.IsInTune) is { } first) Select(first);
        }
    }

    private void HearWrongString(string name, double cents)
    {
        Heard = null;
        LoseScore();
        foreach (var each in Strings)
        {
            _wrongCount = Math.Min(WrongReadings, _wrongCount + 1);
            // Far from every string, nobody can tell which one it is, so mark them all. Only an E string is always recognized.
            var isMeant = each.Name == name || (Math.Abs(cents) >= 300 && !name.Equals("e", StringComparison.OrdinalIgnoreCase));
            if (_wrongCount == WrongReadings && isMeant && each != Selection) each.Wrongness = Math.Min(1, each.Wrongness + .08f);
        }
    }

    private void Calm()
    {
        foreach (var each in Strings) each.Wrongness = Math.Max(0, each.Wrongness - .06f);
    }
}
