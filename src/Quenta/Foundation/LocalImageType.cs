namespace Quenta.Foundation;

/// <summary>Kinds of pictures; the kind decides the folder.</summary>
public enum LocalImageType
{
    SongArt = 0,
    AlbumArt = 1,
    BlurredAlbumArt = 2,
}
