/*
 * Keeps the access and refresh token in protected preferences, builds the requests that carry a
 * token, and trades the refresh token for a new pair. Setting the refresh token also updates the
 * copy shared with other apps. FetchToken starts the routine Fetch under a flag that stops a
 * second exchange; Fetch sends a request made by CreateRequest, and ReadTokens then stores the new
 * pair, drops both tokens on a 401 or leaves them alone on other failures.
 */
#include "framework/parents/account/server/AccountWebServerConfig.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/device/KeyStore.h"
#include "engine/device/Preferences.h"
#include "framework/base/values/Hashes.h"
#include "framework/base/values/JsonConvert.h"
#include "framework/delivery/platform/PlatformSettings.h"
#include "framework/device/AndroidAppSet.h"
#include "framework/parents/account/server/SharedKeychainUtil.h"
#include "framework/parents/flows/services/CoroutineRunner.h"
#include "framework/parents/flows/services/StoreContext.h"
#include "framework/texts/Locale.h"

using namespace engine;
using MirelLocalization::Locale;
using MirelUtils::JsonConvert;

namespace MirelStore {

// Tokens of an installed app lie under these keys. With a changed key they would no longer be
// found, and the parents would seem signed out.
constexpr const char *kAccessToken = "Mirel.WebService.Accounts.AccessToken",
                     *kRefreshToken = "Mirel.WebService.Accounts.RefreshToken";

// --- Stored tokens

void AccountWebServerConfig::StoreToken(const char* key, const std::string& token) {
  if (token.empty())
    Preferences::Delete(key);
  else
    Preferences::SetString(key, KeyStore::Protect(token));
  // Saved after either branch, so a deletion is kept just as a new token is.
  Preferences::Save();
}

// Earlier versions stored them as they are.
std::string AccountWebServerConfig::StoredToken(const char* key) {
  std::string stored = Preferences::GetString(key);
  // Text that can't be revealed reads as empty, so a caller sees no token rather than an unusable
  // one.
  if (stored.empty() || KeyStore::IsProtected(stored)) return KeyStore::Reveal(stored).value_or("");
  // Plain text is protected on its first reading; later readings take the branch above. This
  // writes the one key and leaves the shared copy as it is.
  StoreToken(key, stored);
  return stored;
}

std::string AccountWebServerConfig::AccessToken() const { return StoredToken(kAccessToken); }
void AccountWebServerConfig::SetAccessToken(const std::string& token) { StoreToken(kAccessToken, token); }
std::string AccountWebServerConfig::RefreshToken() const { return StoredToken(kRefreshToken); }
// The shared copy follows each change: a renewed token replaces it, and an empty one deletes it
// for this product line.
void AccountWebServerConfig::SetRefreshToken(const std::string& token) {
  StoreToken(kRefreshToken, token);
  SaveTokenAsSharedTokenForCurrentProductLine(token);
}

bool AccountWebServerConfig::HasAnySharedToken() { return !SharedKeychainUtil::ReadAccountToken().empty(); }
void AccountWebServerConfig::SaveTokenAsSharedTokenForCurrentProductLine(const std::string& refreshToken) {
  if (refreshToken.empty())
    SharedKeychainUtil::DeleteAccountToken(ProductLine());
  else
    SharedKeychainUtil::WriteAccountToken(refreshToken, ProductLine());
}
void AccountWebServerConfig::ShareToken() const {
  std::string token = RefreshToken();
  // A token that is already shared is left alone, so this doesn't overwrite what another app has
  // put there.
  if (!token.empty() && !HasAnySharedToken()) SaveTokenAsSharedTokenForCurrentProductLine(token);
}

// --- Who speaks with whom

AccountWebServerConfig::AccountWebServerConfig()
    : AccountWebServerConfig(StorePrefs::Instance()->WebService().ServerUrl(),
                             StorePrefs::Instance()->WebService().ClientId(), StorePrefs::Environment) {}
// The default constructor comes through here with the values of StorePrefs::Instance(), so the
// store settings must exist by then.
AccountWebServerConfig::AccountWebServerConfig(std::string apiServerUrl, std::string clientId,
                                               StoreEnvironment environment)
    : m_ApiServerUrl(std::move(apiServerUrl)),
      m_ClientId(std::move(clientId)),
      m_StoreEnvironment(environment) {}

std::string AccountWebServerConfig::StoreApiServerUrl() const {
  // In Development an address that ends in ":8001" becomes one that ends in ":8006"; without that
  // port it stays the same.
  return m_StoreEnvironment == StoreEnvironment::Development ? Replace(m_ApiServerUrl, ":8001", ":8006")
                                                             : m_ApiServerUrl;
}

static std::string DeviceIdentifier() {
  std::string identifier;
  MirelAndroidAppSet::AndroidAppSet::getAppSetId([&](const std::string& id) { identifier = id; });
  return identifier;
}

std::string AccountWebServerConfig::GetBasicAuthorizationToken() {
  // Built on first use and then kept as long as this object. Client "shop" on device "42" gives
  // "shop:42" in Base64.
  if (m_BasicAuthorizationToken.empty())
    m_BasicAuthorizationToken =
        MirelStorage::Base64::Encode(Format("{0}:{1}", m_ClientId, DeviceIdentifier()));
  return m_BasicAuthorizationToken;
}

std::string AccountWebServerConfig::AcceptLanguageHeader() {
  const Locale& locale = Locale::Current();
  // The first preferred language wins; the locale itself is the fallback when the list is empty.
  return locale.PreferredLanguages().empty() ? locale.Identifier()
                                             : locale.PreferredLanguages().front().Identifier();
}
std::string AccountWebServerConfig::DeviceLocale() { return Locale::Current().Identifier(); }
std::string AccountWebServerConfig::DeviceName() {
  const SystemFacts& facts = Device::Facts();
  return facts.name == "<unknown>" ? facts.model : facts.name;
}
std::string AccountWebServerConfig::ProductLine() {
  // Find may come back with nothing, and then the product line is empty instead of a crash.
  engine::Ref<StorePrefs> prefs = StorePrefs::Find();
  return prefs ? prefs->WebService().ConfigProductLine() : "";
}
std::string AccountWebServerConfig::Platform() { return NameOf(MirelPlatform::PlatformUtil::ActivePlatform); }

std::shared_ptr<WebRequest> AccountWebServerConfig::CreateRequest(const std::string& url,
                                                                  const std::string& method,
                                                                  AuthorizationType authorizationType,
                                                                  const std::string& authorizationToken,
                                                                  BodyType bodyType) {
  auto request = std::make_shared<WebRequest>(url, method);
  // The description is for the log, so the query is cut off: "/account?x=1" is logged as
  // "/account". Without a question mark, find gives npos and the whole address stays.
  std::string language = AcceptLanguageHeader(), description = Format("({0})", url.substr(0, url.find('?')));
  if (bodyType == BodyType::Json) {
    request->AddHeader("Content-Type", ContentType);
    description += Format("\n  Content-Type = {0}", ContentType);
  }
  request->AddHeader("Accept", AcceptHeader);
  request->AddHeader("Accept-Language", language);
  description += Format("\n  AcceptHeader = {0}\n  Accept-Language = {1}", AcceptHeader, language);
  // An empty token sends no header at all, not a scheme with nothing behind it.
  if (authorizationType != AuthorizationType::None && !authorizationToken.empty()) {
    const char* scheme = authorizationType == AuthorizationType::Basic ? "Basic" : "Bearer";
    request->AddHeader("Authorization", Format("{0} {1}", scheme, authorizationToken));
    // Just the scheme is logged, so the token doesn't end up in the log.
    description += Format("\n  Authorization = {0}", scheme);
  }
  Log::Info(Format("[WebService] Created Request {0}", description), StoreContext::Store());
  return request;
}

// --- New tokens

void AccountWebServerConfig::FetchToken() {
  engine::Ref<CoroutineRunner> runner = CoroutineRunner::Instance();
  if (m_IsFetchingToken || RefreshToken().empty() || !runner) return;
  // Set before the routine starts, so a second call finds it and returns, and a routine that ended
  // at once could still clear it.
  m_IsFetchingToken = true;
  // shared_from_this needs an object that a shared_ptr already owns. The routine's copy keeps the
  // config alive while it waits.
  runner->StartRoutine(Fetch(shared_from_this()));
}

Routine AccountWebServerConfig::Fetch(std::shared_ptr<AccountWebServerConfig> self) {
  Log::Info("[AccountWebServerConfig] Fetching new token", StoreContext::Store());
  // Remembered to compare after the wait. The refresh token itself is the bearer here, not the
  // access token.
  std::string traded = self->RefreshToken();
  std::shared_ptr<WebRequest> request =
      CreateRequest(self->m_ApiServerUrl + "/auth/token", "POST", AuthorizationType::Bearer, traded);
  request->SetTimeout(60);  // everybody waits for it
  request->Send();
  co_await request;
  // If "A" was sent and the parents signed out meanwhile, "" is stored now; taking the reply would
  // sign them in again.
  if (self->RefreshToken() == traded) self->ReadTokens(*request);  // nobody signed out or in meanwhile
  // Also cleared when the reply was ignored, or no later FetchToken would start.
  self->m_IsFetchingToken = false;
}

// It is sent in a header.
static bool IsToken(const std::string& text) {
  constexpr size_t kLongest = 8000;
  // Leaves visible ASCII: spaces, line breaks and bytes beyond '~' are refused, whether char is
  // signed or not. 8000 characters pass, 8001 don't.
  return !text.empty() && text.size() <= kLongest &&
         std::ranges::all_of(text, [](char c) { return c > ' ' && c <= '~'; });
}

TokenReply TokenReply::Read(const std::string& text) {
  auto reply = JsonConvert::DeserializeObject<TokenReply>(text);
  // One good token isn't enough, as both are replaced together.
  if (!IsToken(reply.access_token) || !IsToken(reply.refresh_token)) throw std::runtime_error("no tokens");
  return reply;
}

// Only a service that rejects the refresh token signs the parents out.
void AccountWebServerConfig::ReadTokens(const WebRequest& request) {
  constexpr int64_t kRejected = 401;
  if (request.Status() == kRejected) {
    Log::Error(Format("[AccountWebServerConfig] Fetch token failed with response code {0}. Tokens have been "
                      "invalidated",
                      request.Status()),
               StoreContext::Store());
    // Both go, and with the refresh token its shared copy.
    SetAccessToken("");
    return SetRefreshToken("");
  }
  // With other failures, such as a 500, the tokens stay, so a later FetchToken can try again.
  if (!IsRequestSuccessful(request))
    return Log::Error(
        Format("[AccountWebServerConfig] Fetch token failed with response code {0}", request.Status()),
        StoreContext::Store());
  try {
    // Read checks both tokens before either is stored, so a bad reply leaves the old pair whole.
    const TokenReply reply = TokenReply::Read(request.Text());
    SetAccessToken(reply.access_token);
    SetRefreshToken(reply.refresh_token);
    Log::Info("[AccountWebServerConfig] Fetch token complete", StoreContext::Store());
  } catch (const std::exception&) {
    Log::Error("[AccountWebServerConfig] Could not parse new token", StoreContext::Store());
  }
}

}  // namespace MirelStore
