#pragma once
// Sends a link to friends, and makes the link that invites them.
#include <memory>
#include <string>

#include "engine/core/Event.h"

namespace MirelSocialShare {

class SocialShareUtil {
 public:
  // Tells once whether it was sent. Of two at a time only the later one is heard.
  static void SocialShare(const std::string& url, const std::string& text,
                          engine::Delegate<void(bool)> completionHandler);
};

}  // namespace MirelSocialShare

namespace MirelShareInvite {

class IShareInviteUrlPlatform {
 public:
  virtual ~IShareInviteUrlPlatform() = default;
  virtual void GenerateShareInviteUrl(const std::string& channel, const std::string& campaign,
                                      const std::string& oneLinkId,
                                      engine::Delegate<void(const std::string&)> completionHandler) = 0;
};

class ShareInviteUrlUtil {
 public:
  static constexpr bool IsShareInviteUrlGenerationAvailable = true;
  // Gives the link; empty when none could be made.
  static void GenerateShareInviteUrl(const std::string& channel, const std::string& campaign,
                                     const std::string& oneLinkId,
                                     engine::Delegate<void(const std::string&)> completionHandler);
  // Who makes links for a channel and a campaign. None: everybody gets the same one.
  static void SetPlatform(std::unique_ptr<IShareInviteUrlPlatform> platform) {
    s_Platform = std::move(platform);
  }

 private:
  static inline std::unique_ptr<IShareInviteUrlPlatform> s_Platform;
};

}  // namespace MirelShareInvite
