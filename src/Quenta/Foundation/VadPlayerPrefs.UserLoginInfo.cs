namespace Quenta.Foundation;

public static partial class VadPlayerPrefs
{
    /// <summary>The player's login; without an access token, nobody is logged in.</summary>
    public sealed class UserLoginInfo
    {
        public string accountId = "";

        /// <summary>Only in the system's protected storage, never in the settings.</summary>
        public string accessToken = "";

        public string userName = "";
        public string email = "";
        public string source = "";
        public bool verified;

        /// <summary>After a server has lost its data, players have new account ids but the same email addresses.</summary>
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
