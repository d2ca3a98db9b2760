#include "modules/Drivlo/system/Entry.h"

#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/project/BackButtonController.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "modules/Drivlo/system/GameSettings.h"

using namespace engine;

namespace Drivlo {

void ContentInfo::OnDidActivateContent() {
  AssetBundlesContentInfo::OnDidActivateContent();
  VornaletApp::BackButtonController::LeaveKeyToModule(true);
}
void ContentInfo::OnDidDeactivateContent() {
  AssetBundlesContentInfo::OnDidDeactivateContent();
  VornaletApp::BackButtonController::LeaveKeyToModule(false);
  QVGameSettings::CleanStaticObjects();
  if (Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance())
    manager->CleanupAudioPlayers();
}

static void LoadScene(const std::string& scene) {
  Scenes::LoadAsync("Drivlo/Scenes/" + scene, LoadMode::kSingle);
}

// The app is still busy with the scene that it has just shown.
Routine QVIntro::Open() {
  co_await Seconds(0.1f);
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  LoadScene(SceneNames::Menu);
}

void WhiteBackdrop::Fields(FieldVisitor& f) {
  f("m_FadeTime", fadeTime);
  f.Operation("SwitchScene", this, &WhiteBackdrop::SwitchScene);
  f.Operation("GoHome", this, &WhiteBackdrop::GoHome);
}

Routine WhiteBackdrop::Fade(float from, float to) {
  Ref<Image> image = Get<Image>();
  for (float elapsed = 0; elapsed < fadeTime; co_await NextFrame()) {
    elapsed += Time::UnscaledDeltaTime();
    image->SetColor(Color::White().WithAlpha(Lerp(from, to, elapsed / fadeTime)));
  }
}

void WhiteBackdrop::Leave(const std::string& next) {
  if (leaving_) return;
  leaving_ = true;
  StopAllRoutines();
  StartRoutine(FadeAndLeave(next));
}

Routine WhiteBackdrop::FadeAndLeave(std::string next) {
  co_await Fade(0, 1);
  if (!next.empty()) {
    LoadScene(next);
    co_return;
  }
  Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance();
  leaving_ = navigator && navigator->TryNavigateToProject();  // otherwise another tap tries again
}

}  // namespace Drivlo
