#include "framework/parents/dev/mocks/MockAccountModel.h"

namespace MirelStore {

static std::shared_ptr<MockAccountModel> Make(void (*change)(MockAccountModel&)) {
  auto model = std::make_shared<MockAccountModel>();
  change(*model);
  return model;
}

std::span<const Preset<MockAccountModel>> MockAccountModel::Presets() {
  using Model = MockAccountModel;
  static constexpr Preset<Model> presets[] = {
      {"NoAccount", "No Account", [] { return std::make_shared<Model>(); }, true},
      {"SignedIn", "Signed In",
       [] {
         return Make([](Model& model) {
           model.WebServerConfig()->SetAccessToken("valid");
           model.WebServerConfig()->SetRefreshToken("valid");
           model.SetUserEmailAddress("parent@example.com");
         });
       }},
      {"AccountCreationInProgress", "Account Creation In Progress",
       [] { return Make([](Model& model) { model.SetIsAccountCreationInProgress(true); }); }},
      {"KnownUser", "Known User", [] { return Make([](Model& model) { model.IsKnownUser = true; }); }}};
  return presets;
}

}  // namespace MirelStore
