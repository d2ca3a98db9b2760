/*
 * Fetches an invite link from a web service and hands it, or an empty string, to whoever asked.
 * The installed platform object keeps the completion handler in a static slot and starts a routine
 * that sends the request and raises the SDK listener's event with the outcome. The handler of that
 * event unsubscribes and empties the slot before it calls back, so a stored handler is called at
 * most once.
 */
#include "framework/counting/ShareInviteUrl.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/net/WebRequest.h"
#include "framework/base/values/HttpUtility.h"
#include "framework/counting/AppsFlyerWrapper.h"
#include "framework/delivery/platform/PlatformSettings.h"

using namespace engine;
using MirelAppsFlyerBinding::AppsFlyerWrapper;
using MirelUtils::HttpUtility;

namespace MirelShareInvite {

void ShareInviteUrlAndroidPlatform::UseSettings() {
  auto options = MirelPlatform::PlatformUtil::GetSettings<ShareInviteOptions>();
  if (options) UseFor(options->Address);
}
void ShareInviteUrlAndroidPlatform::UseFor(const std::string& address) {
  if (address.empty()) return;
  if (!WebRequest::IsSecure(address))
    return Log::Warning("Links for friends are asked for by https only, not from " + address);
  ShareInviteUrlUtil::SetPlatform(std::make_unique<ShareInviteUrlAndroidPlatform>(address));
}

void ShareInviteUrlAndroidPlatform::GenerateShareInviteUrl(
    const std::string& channel, const std::string& campaign, const std::string& oneLinkId,
    Delegate<void(const std::string&)> completionHandler) {
  auto listener = AppsFlyerWrapper::SDKListener();
  if (!listener) return completionHandler({});
  s_Request = std::move(completionHandler);
  // An empty id keeps the one from an earlier call.
  if (!oneLinkId.empty()) m_OneLinkId = oneLinkId;
  // Removed first, so that a request made while another is open doesn't subscribe twice.
  listener->OnInviteLinkGenerated.Remove(&OnInviteLinkGenerated);
  listener->OnInviteLinkGenerated.Add(&OnInviteLinkGenerated);
  listener->StartRoutine(
      Ask(Format("{0}?template={1}&channel={2}&campaign={3}", m_Address, HttpUtility::UrlEncode(m_OneLinkId),
                 HttpUtility::UrlEncode(channel), HttpUtility::UrlEncode(campaign))));
}

// Somebody waits for it: a slow service is as good as none.
Routine ShareInviteUrlAndroidPlatform::Ask(std::string address) {
  auto request = std::make_shared<WebRequest>(address);
  request->SetTimeout(5);
  request->Send();
  co_await request;
  const std::string link = Trim(request->Text());
  // An answer that is no https link counts as a failure, even if the request went through.
  const bool isLink = request->Succeeded() && link.starts_with("https://");
  if (!isLink) Log::Warning("There is no link for friends. " + request->Error());
  AppsFlyerWrapper::SDKListener()->OnInviteLinkGenerated(isLink, isLink ? link : "");
}
void ShareInviteUrlAndroidPlatform::OnInviteLinkGenerated(bool, const std::string& link) {
  AppsFlyerWrapper::SDKListener()->OnInviteLinkGenerated.Remove(&OnInviteLinkGenerated);
  // Emptied before the call, so the handler can ask for another link from inside its callback.
  if (auto request = std::exchange(s_Request, {})) request(link);
}

}  // namespace MirelShareInvite
