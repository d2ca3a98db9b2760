#pragma once
// Where the account service is, as whom the app speaks with it, and the tokens that stand for the parents.
#include <cstdint>
#include <memory>
#include <string>

#include "engine/core/Fields.h"
#include "engine/net/WebRequest.h"
#include "framework/parents/flows/settings/StorePrefs.h"

namespace MirelStore {

class IAccountWebServerConfig {
 public:
  virtual ~IAccountWebServerConfig() = default;
  virtual std::string AccountApiServerUrl() const = 0;  // paths are appended, each begins with a slash
  virtual std::string StoreApiServerUrl() const = 0;
  // Empty: there is none. Both outlive the app's run.
  virtual std::string AccessToken() const = 0;
  virtual void SetAccessToken(const std::string& token) = 0;
  virtual std::string RefreshToken() const = 0;
  virtual void SetRefreshToken(const std::string& token) = 0;
  // Trades the refresh token for new ones. One exchange runs at a time, whoever asks.
  virtual void FetchToken() = 0;
  virtual bool IsFetchingToken() const = 0;
  // What proves that this is the app. Throws std::exception when there is no such thing.
  virtual std::string GetBasicAuthorizationToken() = 0;
};

// What the service gives to who signs in.
struct TokenReply {
  std::string access_token, refresh_token;
  void Fields(engine::FieldVisitor& f) { f("access_token", access_token), f("refresh_token", refresh_token); }
  static TokenReply Read(const std::string& text);  // throws std::exception when there aren't two tokens
};

enum class AuthorizationType { None, Basic, Bearer };
enum class BodyType { Json, Form };  // a form says its own type, and where its parts begin

class AccountWebServerConfig : public IAccountWebServerConfig,
                               public std::enable_shared_from_this<AccountWebServerConfig> {
 public:
  AccountWebServerConfig();  // as the store's settings say
  AccountWebServerConfig(std::string apiServerUrl, std::string clientId, StoreEnvironment environment);
  // The other apps of the makers learn of a token that was there before; to be called once.
  void ShareToken() const;

  std::string AccountApiServerUrl() const override { return m_ApiServerUrl; }
  std::string StoreApiServerUrl() const override;
  std::string AccessToken() const override;
  void SetAccessToken(const std::string& token) override;
  std::string RefreshToken() const override;
  void SetRefreshToken(const std::string& token) override;
  void FetchToken() override;
  bool IsFetchingToken() const override { return m_IsFetchingToken; }
  std::string GetBasicAuthorizationToken() override;
  const std::string& ClientId() const { return m_ClientId; }

  // --- What every request says of the app and its device
  static constexpr const char* ContentType = "application/json";
  static constexpr const char* AcceptHeader =
      "application/vnd.mirelmirel.mirel-account-api+json; version=1.0.0";
  static std::string AcceptLanguageHeader();
  static std::string DeviceLocale();
  static std::string DeviceName();
  static std::string Platform();
  static std::string ProductLine();  // empty when the app has no store settings
  static std::shared_ptr<engine::WebRequest> CreateRequest(const std::string& url, const std::string& method,
                                                           AuthorizationType authorizationType,
                                                           const std::string& authorizationToken,
                                                           BodyType bodyType = BodyType::Json);
  static bool IsRequestSuccessful(const engine::WebRequest& request) { return request.Succeeded(); }

  static bool HasAnySharedToken();
  // Never in the clear. An empty one is deleted.
  static void StoreToken(const char* key, const std::string& token);
  static std::string StoredToken(const char* key);
  static void SaveTokenAsSharedTokenForCurrentProductLine(const std::string& refreshToken);

 private:
  static engine::Routine Fetch(std::shared_ptr<AccountWebServerConfig> self);
  void ReadTokens(const engine::WebRequest& request);
  std::string m_BasicAuthorizationToken, m_ApiServerUrl, m_ClientId;
  StoreEnvironment m_StoreEnvironment;
  bool m_IsFetchingToken = false;
};

// With tokens that aren't the parents' own yet.
class SingleSignOnWebServerConfig : public AccountWebServerConfig {
 public:
  SingleSignOnWebServerConfig(std::string temporaryAccessToken, std::string temporaryRefreshToken)
      : m_TemporaryRefreshToken(std::move(temporaryRefreshToken)),
        m_TemporaryAccessToken(std::move(temporaryAccessToken)) {}
  std::string AccessToken() const override { return m_TemporaryAccessToken; }
  std::string RefreshToken() const override { return m_TemporaryRefreshToken; }

 private:
  std::string m_TemporaryRefreshToken, m_TemporaryAccessToken;
};

}  // namespace MirelStore
