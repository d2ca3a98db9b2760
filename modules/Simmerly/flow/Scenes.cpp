/*
 * Ties the module to the app around it. While its content is active the back key is left to the
 * module; the intro waits a moment and goes on to the choice of a character; the hardware keys
 * become button clicks.
 */
#include "modules/Simmerly/flow/Scenes.h"

#include "engine/input/Input.h"
#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "framework/vornaletapp/project/BackButtonController.h"

using namespace engine;
using MirelNavigation::SceneNavigator;

namespace Simmerly {

void ContentInfo::OnDidActivateContent() {
  AssetBundlesContentInfo::OnDidActivateContent();
  VornaletApp::BackButtonController::LeaveKeyToModule(true);
}
void ContentInfo::OnDidDeactivateContent() {
  AssetBundlesContentInfo::OnDidDeactivateContent();
  VornaletApp::BackButtonController::LeaveKeyToModule(false);
}

// The path is taken by value because the routine outlives the call: a reference could dangle
// during the wait. Without a navigator it ends quietly and the scene stays.
Routine GoToScene(std::string path) {
  Ref<SceneNavigator> navigator = SceneNavigator::Instance();
  if (!navigator) co_return;
  co_await While([&navigator] { return navigator->IsBusy(); });
  navigator->NavigateToScene(VornaletApp::ScopedAssetMap::GetSceneReference(path), nullptr, nullptr, nullptr,
                             true, true);
}

Routine IntroController::Begin() {
  co_await EndOfFrame();
  co_await EndOfFrame();
  co_await Seconds(0.1f);
  co_await GoToScene("CharacterSelect.scene");
}

void HardwareButtons::OnFrame() {
  // Acts when the key comes up, so holding it down doesn't repeat the click.
  if (Input::KeyWentUp(Key::kEscape)) OnHardwareButtonClick(HardwareButton::Back);
  if (Input::KeyWentUp(Key::kMenu)) OnHardwareButtonClick(HardwareButton::Options);
}

}  // namespace Simmerly
