/*
 * Reads a navigation target from the link that opened the app, or else from PromotionNavigateTo,
 * and hands it to the first action whose pattern fits. The handler takes the link apart; the
 * navigator needs Initialize before it can find an action.
 */
#include "framework/mireldeeplinking/DeepLinking.h"

#include <curl/curl.h>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"

using namespace engine;

namespace MirelDeepLinking {

const std::string& DeepLinkHandler::Url() { return Device::OpeningLink(); }

// Both sources are emptied, or NavigateTo would fall back to the old promotion.
void DeepLinkHandler::Clear() {
  Device::SetOpeningLink({});
  PromotionNavigateTo.clear();
}

// The part between "?" and "#", still encoded; empty when there is none.
static std::string QueryOf(const std::string& url) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), &curl_url_cleanup);
  // The flag admits an app's own scheme, which curl would otherwise refuse.
  CURLUcode code = curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), CURLU_NON_SUPPORT_SCHEME);
  if (code != CURLUE_OK) {
    Log::Info(Format("DeepLinkHandler - Unable to parse URL: {0}\n{1}", url, curl_url_strerror(code)));
    return {};
  }
  char* query = nullptr;
  if (curl_url_get(parsed.get(), CURLUPART_QUERY, &query, 0) != CURLUE_OK) return {};
  std::string text = query;
  curl_free(query);
  return text;
}

static std::string Decode(const std::string& text) {
  int length = 0;
  // Plus signs are replaced before the unescaping, so an encoded one survives: "a+b%2Bc" becomes
  // "a b+c".
  char* decoded = curl_easy_unescape(nullptr, Replace(text, "+", " ").c_str(), 0, &length);
  std::string result(decoded ? decoded : "", static_cast<size_t>(length));
  curl_free(decoded);
  return result;
}

// All values that are given under the name, whatever its case.
static std::string ValueOf(const std::string& url, const std::string& name) {
  std::vector<std::string> values;
  for (const std::string& pair : Split(QueryOf(url), '&')) {
    size_t equals = pair.find('=');
    if (equals != std::string::npos && ToLower(Decode(pair.substr(0, equals))) == name)
      values.push_back(Decode(pair.substr(equals + 1)));
  }
  return Join(values, ",");
}

std::string DeepLinkHandler::NavigateTo() {
  std::string value = Url().empty() ? std::string() : ValueOf(Url(), NavigateToParameterName);
  return value.empty() ? PromotionNavigateTo : value;
}

void DeepLinkNavigator::Initialize(Actions actions) {
  // Find calls each action without checking it for null.
  std::erase(actions, nullptr);
  actions_ = std::move(actions);
}

IDeepLinkNavigateAction* DeepLinkNavigator::Find(const std::string& navigateToValue) {
  if (navigateToValue.empty()) return nullptr;
  // The order of the actions decides when several fit, and a pattern may match anywhere in the
  // value.
  for (const auto& action : actions_)
    if (std::regex_search(navigateToValue, action->Test())) return action.get();
  return nullptr;
}

void DeepLinkNavigator::NavigateTo(const std::string& navigateToValue,
                                   Delegate<void(const std::string&)> requestNavigate, Action pauseAction,
                                   Action resumeAction) {
  if (IDeepLinkNavigateAction* action = Find(navigateToValue))
    action->NavigateTo(navigateToValue, requestNavigate, pauseAction, resumeAction);
}

}  // namespace MirelDeepLinking
