#pragma once
// Links that invite friends, one for each channel and campaign. The attribution service makes them, where the
// settings name it.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "framework/device/SocialShareUtil.h"

namespace MirelShareInvite {

// On the platform's settings template:
//   ShareInviteOptions: {address: "https://links.example.com/invite"}
class ShareInviteOptions : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("Address", Address); }
  std::string Address;
};

class ShareInviteUrlAndroidPlatform : public IShareInviteUrlPlatform {
 public:
  explicit ShareInviteUrlAndroidPlatform(std::string address) : m_Address(std::move(address)) {}
  // Once the service runs. Without a safe address, everybody goes on sharing the same link.
  static void UseFor(const std::string& address);
  static void UseSettings();
  void GenerateShareInviteUrl(const std::string& channel, const std::string& campaign,
                              const std::string& oneLinkId,
                              engine::Delegate<void(const std::string&)> completionHandler) override;

 private:
  static void OnInviteLinkGenerated(bool success, const std::string& link);
  static engine::Routine Ask(std::string address);
  static inline engine::Delegate<void(const std::string&)> s_Request;  // the latest one gets the first answer
  std::string m_Address, m_OneLinkId;
};

}  // namespace MirelShareInvite
