namespace Quenta.Audio;

/// <summary>
/// Notices that somebody who has something to play can't be heard: a piano may play into headphones, or the microphone may be an empty
/// socket.
/// </summary>
public sealed class UnheardPlayer
{
    /// <summary>Seconds without a note after which a player probably needs help.</summary>
    private const double Patience = 20;

    /// <summary>The same for a player who was heard before, and is probably just reading.</summary>
    private const double PatienceOnceHeard = 120;

    /// <summary>A string or a key keeps its pitch for this many windows. A voice glides, and a knock is shorter.</summary>
    private const int Held = 12;

    /// <summary>Fast notes and strummed chords change sooner. So do voices, but they rarely sound while a player loses a song.</summary>
    private const int HeldBriefly = 7;

    /// <summary>The share of new sound when a note begins. The hum of a cable is steady, too, but goes on all the time.</summary>
    private const double LeastNew = .25;

    /// <summary>The new sound and a clear pitch begin within this many windows of each other.</summary>
    private const int Swelling = 6;

    private bool _isTurn;
    private bool _wasHeard;
    private double _silence;

    private int _sinceNew = int.MaxValue;
    private bool _isStruck;

    /// <summary>There is something to play, but nobody has been heard for a long time.</summary>
    public bool IsUnheard => _isTurn && _silence > (_wasHeard ? PatienceOnceHeard : Patience);

    /// <summary>The number of notes heard, right or wrong, even if they were short.</summary>
    public int Notes { get; private set; }

    /// <summary>The player has been heard at least once.</summary>
    public bool WasHeard => _wasHeard || Notes > 0;

    /// <summary>Call it once a frame.</summary>
    /// <param name="isTurn">There is something to play. Otherwise, what is heard may be the program itself.</param>
    /// <param name="seconds">The time since the last frame.</param>
    public void Step(bool isTurn, double seconds)
    {
        _isTurn = isTurn;
        if (isTurn) _silence += seconds;
    }

    /// <summary>Receives each window of the detector.</summary>
    public void Hear(in DetectionOutput heard)
    {
        _sinceNew = !_isTurn ? int.MaxValue : heard.newShare >= LeastNew ? 0 : Math.Min(_sinceNew, int.MaxValue - 1) + 1;
        _isStruck = _isTurn && ((heard.steadyWindows > 1 && _isStruck) || (heard.steadyWindows <= Swelling && _sinceNew <= Swelling));
        if (!_isStruck) return;
        if (heard.steadyWindows == HeldBriefly) Notes++;
        if (heard.steadyWindows == Held) Trust();
    }

    /// <summary>The player has played something that counted, however soft or short it was.</summary>
    public void Trust() => (_wasHeard, _silence) = (true, 0);
}
