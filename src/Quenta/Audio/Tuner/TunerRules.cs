using Quenta.Platform;

namespace Quenta.Audio;

/// <summary>
/// What the tuner makes of its readings: which string it is at, how far off that is, and when it is in tune. It either
/// follows what is played or stays at the string that was chosen; a guided walk chooses one string after the other.
/// </summary>
public sealed class TunerRules : ITunerDelegate
{
    private const int ScoreLoss = 5;

    /// <summary>Several readings may come within one frame, so that time doesn't count.</summary>
    private const int ScoreGain = 9;
    private const int ReadingsToFollow = 10;

    /// <summary>A chosen string plays its note, which must not be heard as the player's.</summary>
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

    /// <summary>A string was chosen, and its note is to be played.</summary>
    public event Action<TunedString>? Selected;

    public event Action<TunedString>? Tuned;

    /// <summary>It has begun or ended to follow whatever string is played.</summary>
    public event Action<bool>? Switched;

    /// <summary>A pitch was heard for the first time, of whatever string.</summary>
    public event Action? FirstHeard;

    /// <summary>From the lowest string to the highest.</summary>
    public IReadOnlyList<TunedString> Strings { get; } = [.. AudioController.ebgdaeNames.Select(name => new TunedString(name))];

    /// <summary>The chosen string; it stays chosen, unused, while the tuner is automatic.</summary>
    public TunedString? Selection { get; private set; }

    /// <summary>Follows whatever string is played.</summary>
    public bool IsAutomatic { get; private set; }

    /// <summary>The string that is heard now, and its distance in cents; none in silence or when it is not the chosen one.</summary>
    public (TunedString String, double Cents)? Heard { get; private set; }

    /// <summary>The string that is heard is so near to its pitch that it only has to ring. More is forgiven when it has done so for a while.</summary>
    public bool IsRight => Heard is var (heard, cents) && (int)Math.Abs(cents) <= (heard.Score > 50 ? 9 : 7);

    /// <summary>How far the string that is tuned now has come, 0 to 1.</summary>
    public float Progress => Math.Min(Strings.Max(each => each.Score), TunedString.InTuneScore) / (float)TunedString.InTuneScore;

    private bool IsFree => IsAutomatic || Selection is null;

    private bool IsDeaf => FrameTime.Now < _deafUntil;

    private string Lock => IsFree ? "" : Selection!.Name;

    /// <summary>A string's button was pressed: stay at that string, or follow again when it was chosen already.</summary>
    public void Press(TunedString pressed)
    {
        if (pressed == Selection && !IsAutomatic && !_isGuided)
        {
            Selection = null;
            SetAutomatic(true);
        }
        else Select(pressed);
    }

    /// <summary>Switched off without a choice, the tuner stays at the lowest string.</summary>
    public void SetAutomatic(bool isAutomatic)
    {
        if (IsAutomatic != isAutomatic) Switched?.Invoke(isAutomatic);
        IsAutomatic = isAutomatic;
        if (!isAutomatic) Selection ??= Strings[0];
        foreach (var each in Strings) each.IsHighlighted = !isAutomatic && each == Selection;
    }

    /// <summary>Hears nothing more.</summary>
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

    void ITunerDelegate.AudioControllerDidReceiveEmptyTunerData(AudioController audioController)
    {
        if (!IsDeaf)
        {
            _wrongCount = Math.Max(0, _wrongCount - 1);
            LoseScore();
            Calm();
            if (++_silentReadings > ReadingsToFollow)
            {
                if (_isGuided) GoOn();
                Follow("", 0);
            }
        }
    }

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
        // Overtones flicker: another name has to stay for a while, and costs nothing until then.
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

    /// <summary>The guided walk moves on in a silence.</summary>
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
            // Far from every string nobody can say which one it is; an e is told apart all the same.
            var isMeant = each.Name == name || (Math.Abs(cents) >= 300 && !name.Equals("e", StringComparison.OrdinalIgnoreCase));
            if (_wrongCount == WrongReadings && isMeant && each != Selection) each.Wrongness = Math.Min(1, each.Wrongness + .08f);
        }
    }

    private void Calm()
    {
        foreach (var each in Strings) each.Wrongness = Math.Max(0, each.Wrongness - .06f);
    }
}
