namespace Quenta.Foundation;

public static partial class VadPlayerPrefs
{
    /// <summary>Who is logged in; without an access token nobody is.</summary>
    public sealed class UserLoginInfo
    {
        public string accountId = "";

        /// <summary>Kept in the system's protected storage, never among the settings.</summary>
        public string accessToken = "";

        public string userName = "";
        public string email = "";
        public string source = "";
        public bool verified;

        /// <summary>After the loss of a server its players have other accounts, but the same addresses.</summary>
        internal bool IsSamePlayer(UserLoginInfo other) =>
            accountId == other.accountId || (email.Length > 0 && email.Equals(other.email, StringComparison.OrdinalIgnoreCase));

        internal UserLoginInfo WithoutToken()
        {
            var copy = (UserLoginInfo)MemberwiseClone();
            copy.accessToken = "";
            return copy;
        }
    }
}
