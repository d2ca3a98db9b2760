#include "framework/device/SocialShareUtil.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "framework/base/values/HttpUtility.h"

using namespace engine;

// A computer shares by letter: the mail program opens with the text and the link.
void MirelSocialShare::SocialShareUtil::SocialShare(const std::string& url, const std::string& text,
                                                    Delegate<void(bool)> completionHandler) {
  std::string body = MirelUtils::HttpUtility::UrlEncode(text + "\n" + url);
  completionHandler(Application::OpenAddress("mailto:?body=" + Replace(body, "+", "%20")));
}

void MirelShareInvite::ShareInviteUrlUtil::GenerateShareInviteUrl(
    const std::string& channel, const std::string& campaign, const std::string& oneLinkId,
    Delegate<void(const std::string&)> completionHandler) {
  if (s_Platform)
    return s_Platform->GenerateShareInviteUrl(channel, campaign, oneLinkId, std::move(completionHandler));
  Log::Info(Format("GenerateShareInviteUrl Mock Platform\nChannel: {0}\nCampaign: {1}", channel, campaign));
  completionHandler("https://www.example.com/vornalet");
}
