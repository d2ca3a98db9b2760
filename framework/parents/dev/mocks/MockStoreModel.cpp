#include "framework/parents/dev/mocks/MockStoreModel.h"

namespace MirelStore {

std::span<const Preset<MockConfigModel>> MockConfigModel::Presets() {
  static constexpr Preset<MockConfigModel> presets[] = {
      {"DefaultPreset", "Default", [] { return std::make_shared<MockConfigModel>(); }, true}};
  return presets;
}

static std::shared_ptr<MockStoreModel> Make(bool isFirstStoreRun, bool showsGetStarted) {
  auto model = std::make_shared<MockStoreModel>(false, isFirstStoreRun);
  model->Account().SetShouldDisplayGetStarted(showsGetStarted);
  return model;
}

std::span<const Preset<MockStoreModel>> MockStoreModel::Presets() {
  static constexpr Preset<MockStoreModel> presets[] = {
      {"DefaultPreset", "Default (First Run)", [] { return std::make_shared<MockStoreModel>(); }, true},
      {"NotFirstRun", "Not First Run", [] { return Make(false, false); }},
      {"NotFirstRunShowGetStarted", "Not First Run (Show Get Started)", [] { return Make(false, true); }},
      {"UserMigrationFreeUser", "Free User - App Update To Include MirelStore",
       [] { return Make(true, true); }}};
  return presets;
}

}  // namespace MirelStore
