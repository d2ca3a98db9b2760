/*
 * Steers the visit by two static flags that outlive a change of scene. FadeAndLeave sets both
 * before it loads the next scene; there SceneBeforeContentHandler reads one to choose Leave over
 * Enter, and ManuelActivator reads the other to show its object. Leave clears both, wipes the
 * ride's statics and waits for the app's navigator. ContentInfo adds its own preparation and
 * tidying around the visit.
 */
#include "modules/Tracklet/system/Entry.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/device/Quality.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "framework/play/sounds/AudioManager.h"
#include "modules/Tracklet/cameras/CameraController.h"
#include "modules/Tracklet/stations/CargoCrane.h"
#include "modules/Tracklet/system/Messenger.h"
#include "modules/Tracklet/system/StartMenu.h"
#include "modules/Tracklet/system/TouchManager.h"
#include "modules/Tracklet/train/SoundManager.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void ContentInfo::OnWillActivateContent() {
  AssetBundlesContentInfo::OnWillActivateContent();
  // Left set, this flag would send the handler down the way out instead of to the island.
  SceneBeforeContentHandler::isNavigatingToProject = false;
  // The setting is changed in place, so the former value is kept for OnWillDeactivateContent to
  // put back.
  prevLodBias_ = std::exchange(Quality::Current().lodBias, 2.5f);
}
void ContentInfo::OnWillDeactivateContent() {
  AssetBundlesContentInfo::OnWillDeactivateContent();
  Quality::Current().lodBias = prevLodBias_;
}
// The back key leaves without a second look at the main scene.
void ContentInfo::OnDidDeactivateContent() {
  AssetBundlesContentInfo::OnDidDeactivateContent();
  SceneBeforeContentHandler::CleanStaticValues();
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (!manager) return;
  manager->Owner().SetPosition({});
  manager->CleanupAudioPlayers();
  CleanupAudioSources();
}
// Needs a living manager; OnDidDeactivateContent makes sure of one before the call.
void ContentInfo::CleanupAudioSources() {
  SceneObject& manager = MirelAudio::AudioManager::Instance()->Owner();
  // Counts down, so that a child leaving the list cannot shift those still to be looked at.
  for (int i = manager.ChildCount() - 1; i >= 0; --i)
    if (manager.Child(i).Get<AudioSource>()) Destroy(&manager.Child(i));
}

void ManuelActivator::Fields(FieldVisitor& f) { f("m_GO", GO); }
void ManuelActivator::OnStart() {
  if (ManuelActivate && GO) GO->SetActive(true);
}

void SceneBeforeContentHandler::CleanStaticValues() {
  CameraController::CleanStaticValues();
  CargoCrane::CleanStaticValues();
  So::CleanStaticValues();
  QVSystemSettings::CleanStaticValues();
  MessengerInternal::CleanStaticValues();
  TouchManager::CleanStaticValues();
}

// The scene goes once it has been shown: whoever brought it here is still busy with it.
Routine SceneBeforeContentHandler::Enter() {
  co_await Seconds(0.1f);
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  engine::Scenes::LoadAsync(Scenes::GameSceneName, LoadMode::kSingle);
}

Routine SceneBeforeContentHandler::Leave() {
  co_await Seconds(0.1f);
  isNavigatingToProject = ManuelActivator::ManuelActivate = false;
  CleanStaticValues();
  co_await ExitProcess(5);
}

Routine SceneBeforeContentHandler::ExitProcess(float timeout) {
  Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance();
  // Asks again each frame until the navigator agrees or the frame times add up to the timeout;
  // then it tries in either case.
  for (float waited = 0; !navigator->CanNavigateToProject() && waited < timeout; waited += Time::DeltaTime())
    co_await EndOfFrame();
  navigator->TryNavigateToProject();
}

// --- The home button

void ProjectNavigator::Fields(FieldVisitor& f) {
  f("m_FadeOutImage", fadeOutImage);
  f.Operation("NavigateToProject", this, &ProjectNavigator::NavigateToProject);
}

void ProjectNavigator::SetCover(float alpha) {
  if (fadeOutImage) fadeOutImage->SetColor(fadeOutImage->GetColor().WithAlpha(Clamp01(alpha)));
}

// The island appears out of the cover, too.
void ProjectNavigator::OnStart() {
  SetCover(1);
  // The share grows from 0 to 1 within a second, so the alpha falls from 1 to 0.
  Tweens::Of(Owner()).Run({"fadeIn", 1, 0, Easing::kSine, EaseSide::kInOut},
                          {this, [this](float share) { SetCover(1 - share); }});
}

void ProjectNavigator::NavigateToProject() {
  // A second press finds leaving_ already true and changes nothing.
  if (std::exchange(leaving_, true)) return;
  // The fade-in would otherwise go on writing the same alpha as FadeAndLeave.
  Tweens::Of(Owner()).StopAll();
  StartRoutine(FadeAndLeave());
}

Routine ProjectNavigator::FadeAndLeave() {
  constexpr float kSeconds = 0.55f;
  for (float elapsed = 0; elapsed < kSeconds; co_await NextFrame()) {
    elapsed += Time::UnscaledDeltaTime();  // also out of a pause
    // The last step may overshoot: 0.56 of 0.55 seconds gives about 1.02, which SetCover clamps to
    // 1.
    SetCover(elapsed / kSeconds);
  }
  SceneBeforeContentHandler::isNavigatingToProject = ManuelActivator::ManuelActivate = true;
  engine::Scenes::Load("Tracklet/Scenes/Tracklet_Empty_SceneToLoadGame", LoadMode::kSingle);
}

}  // namespace Tracklet
