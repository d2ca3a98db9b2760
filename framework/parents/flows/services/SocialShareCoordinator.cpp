/*
 * Shares an invitation with either a newly generated link or the fixed one from the settings. Both
 * ways end in the same closure, which passes link, text and completion handler on to the device's
 * sharing.
 */
#include "framework/parents/flows/services/SocialShareCoordinator.h"

#include "framework/device/SocialShareUtil.h"
#include "framework/parents/flows/settings/StorePrefs.h"
#include "framework/parents/screens/texts/TextUtil.h"

using namespace engine;
using MirelShareInvite::ShareInviteUrlUtil;

namespace MirelStore {

void SocialShareCoordinator::SocialShare(const std::string& campaign, bool includeText,
                                         Delegate<void(bool)> completionHandler, const std::string& channel,
                                         const std::string& oneLinkId) {
  const StoreSharePrefs& prefs = StorePrefs::Instance()->Share;
  std::string text = includeText ? TextUtil::TextOf(prefs.InviteText) : "";
  // Captures copies, so it doesn't depend on this method's locals if the link arrives after the
  // return. An empty link is replaced by the default one, which is also how the branch without
  // generation gets its link.
  auto share = [text, completionHandler, fallback = prefs.DefaultInviteUrl](const std::string& link) {
    MirelSocialShare::SocialShareUtil::SocialShare(link.empty() ? fallback : link, text, completionHandler);
  };
  if (prefs.EnableInviteUrlGeneration && ShareInviteUrlUtil::IsShareInviteUrlGenerationAvailable)
    ShareInviteUrlUtil::GenerateShareInviteUrl(channel, campaign, oneLinkId, share);
  else
    share({});
}

}  // namespace MirelStore
