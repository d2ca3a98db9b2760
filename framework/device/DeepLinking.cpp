#include "framework/device/DeepLinking.h"

#include <curl/curl.h>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "framework/base/values/HttpUtility.h"

using namespace engine;

namespace MirelDeepLinking {

const std::string& DeepLinkHandler::Url() { return Device::OpeningLink(); }

void DeepLinkHandler::Clear() {
  Device::SetOpeningLink({});
  PromotionNavigateTo.clear();
}

// The part between "?" and "#", still encoded; empty when there is none.
static std::string QueryOf(const std::string& url) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), &curl_url_cleanup);
  CURLUcode code =
      curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), CURLU_NON_SUPPORT_SCHEME | CURLU_NO_AUTHORITY);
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

// All values that are given under the name, whatever its case.
static std::string ValueOf(const std::string& url, const std::string& name) {
  return MirelUtils::HttpUtility::ParseQueryString(QueryOf(url)).Get(name).value_or("");
}

std::string DeepLinkHandler::NavigateTo() {
  constexpr size_t kLongest = 200;  // regular expressions can't take just any text
  std::string value = Url().empty() ? std::string() : ValueOf(Url(), NavigateToParameterName);
  if (value.empty()) value = PromotionNavigateTo;
  return value.size() <= kLongest ? value : std::string();
}

void DeepLinkNavigator::Initialize(Actions actions) {
  std::erase(actions, nullptr);
  actions_ = std::move(actions);
}

IDeepLinkNavigateAction* DeepLinkNavigator::Find(const std::string& navigateToValue) {
  if (navigateToValue.empty()) return nullptr;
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
