#pragma once
#include "engine/services/service.h"

namespace Engine {

/// Whose accounts are on this phone: two that name the same person sign in as the same. Empty for its own.
void SetPhoneOwner(std::string name);

/// Sign-in with the account of the phone.
class AccountSignIn : public Service {
public:
  struct Configuration {
    std::string webClientId;
    bool requestIdToken = false, requestEmail = false, gamesSignIn = false;
  };
  struct User {
    std::string id, email, idToken;
  };

  AccountSignIn() : Service("account sign-in") {}
  static AccountSignIn& Get();

  Configuration configuration;
  /// Only with an account that signed in before. Both throw when there is no user: refused, cancelled, out of reach.
  Task<User> SignInSilently();
  Task<User> SignIn();
  void SignOut();
  /// What it answers a backend that asks whether a token was given to that user.
  static bool Confirms(std::string_view id, std::string_view idToken);

private:
  Task<User> Answer(bool mayAsk);
};

/// A social network: sign-in, and word that the app was opened.
class SocialNetwork : public Service {
public:
  struct Token {
    std::string userId, text;
  };
  struct Result {
    bool isCancelled = false;
    std::string error, raw;
    std::optional<Token> token;
  };

  SocialNetwork() : Service("social network") {}
  static SocialNetwork& Get();

  /// `done` is called whether it worked or not; ask IsInitialized.
  void Initialize(std::function<void()> done);
  bool IsInitialized() const { return isInitialized; }
  void ActivateApp();
  Task<Result> LogIn(std::vector<std::string> permissions);
  /// Of a sign-in on another day; an error when there was none.
  Task<Result> RetrieveLoginStatus();
  void LogOut();
  static bool Confirms(std::string_view userId, std::string_view token);
  bool IsLoggedIn() const { return token.has_value(); }
  const std::optional<Token>& CurrentToken() const { return token; }

private:
  Task<> Start(std::function<void()> done);
  bool isInitialized = false;
  std::optional<Token> token;
};

}  // namespace Engine
