#pragma once
// Invites friends: a link, and what there is to say about it, in whatever the device shares by.
#include <string>

#include "engine/core/Event.h"

namespace MirelStore {

class SocialShareCoordinator {
 public:
  static void SocialShare(const std::string& campaign, bool includeText,
                          engine::Delegate<void(bool)> completionHandler, const std::string& channel,
                          const std::string& oneLinkId);
};

}  // namespace MirelStore
