/*
 * Silences the app's audio once the ride is closed, and leads home through a cover that fades over
 * the island. The cover's alpha is the shared state: it starts full, a tween clears it, and the
 * first press of the button stops the tweens and fills it again before the scene changes.
 */
#include "modules/Tracklet/Toy.h"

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
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/sounds/SoundManager.h"
#include "modules/Tracklet/stations/CargoCrane.h"
#include "modules/Tracklet/title/StartMenu.h"
#include "modules/Tracklet/touch/TouchManager.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

// Nothing that was played under the app's manager sounds on in the menu.
void ContentInfo::OnDidDeactivateContent() {
  ToyInfo::OnDidDeactivateContent();
  Ref<MirelAudio::AudioManager> manager = MirelAudio::AudioManager::Instance();
  if (!manager) return;
  manager->Owner().SetPosition({});
  manager->CleanupAudioPlayers();
  // Inactive sources count as well, but only objects directly under the manager are picked; deeper
  // ones go only along with such a parent.
  for (const Ref<AudioSource>& source : manager->Owner().GetAllBelow<AudioSource>(Inactive::kInclude))
    if (source->Owner().Parent() == &manager->Owner()) Destroy(&source->Owner());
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
  Tweens::Of(Owner()).Run({"fadeIn", 1, 0, Easing::kSine, EaseSide::kInOut},
                          {this, [this](float share) { SetCover(1 - share); }});
}

void ProjectNavigator::NavigateToProject() {
  if (std::exchange(leaving_, true)) return;
  // A fade-in still running would clear the cover while the routine fills it.
  Tweens::Of(Owner()).StopAll();
  StartRoutine(FadeAndLeave());
}

Routine ProjectNavigator::FadeAndLeave() {
  constexpr float kSeconds = 0.55f;
  for (float elapsed = 0; elapsed < kSeconds; co_await NextFrame()) {
    elapsed += Time::UnscaledDeltaTime();  // also out of a pause
    // The last step may overshoot, as 0.56 / 0.55 gives 1.02, which SetCover limits to 1. One more
    // frame passes before the loop ends, so the full cover comes before the change of scene.
    SetCover(elapsed / kSeconds);
  }
  Visit::GoHomeThrough(Scenes::MainSceneName);
}

}  // namespace Tracklet
