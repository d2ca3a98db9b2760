/*
 * Runs the title side of the ride: the intro opens the menu scene, and the menu turns a press on
 * its button into the loading of the island. That press goes through OnFingerDown and OnFingerUp
 * to a fade, whose end calls OnPlayButtonPressed, which starts Preload. MusicChange is reached
 * from the settings event and from the end of a pause. AndroidBackButton has its own way out, with
 * its own fade.
 */
#include "modules/Tracklet/title/StartMenu.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Tracklet/Toy.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/motion/Tweens.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

static Routine OpenSoon(const char* scene) {
  co_await Seconds(0.1f);
  // The navigator may still be busy with the present scene, so the next one is not asked for until
  // it is done.
  co_await While([] { return MirelNavigation::SceneNavigator::Instance()->IsBusy(); });
  engine::Scenes::LoadAsync(scene, LoadMode::kSingle);
}
void IntroSceneController::OnStart() { StartRoutine(OpenSoon(Scenes::StartSceneName)); }

// --- Settings

void QVSystemSettings::OnStart() {
  currentSystemSettings = this;
  // Taken off its parent first, so that it does not depend on an object that goes with the scene.
  Owner().SetParent(nullptr);
  Visit::Keep(Owner());
}
void QVSystemSettings::OnFrame() {
  const Scene* open = engine::Scenes::Active();
  // A path that contains Tracklet, such as Tracklet/Scenes/start_menu, keeps the object; with no
  // active scene it stays as well.
  if (open && open->path.find("Tracklet") == std::string::npos) Destroy(&Owner());
}

// --- The menu

void StartMenuController::Fields(FieldVisitor& f) {
  f("m_PlayButton", m_PlayButton), f("m_Loader", m_Loader), f("m_Fade", m_Fade),
      f("m_AudioSource", m_AudioSource), f("m_Forest", m_Forest);
  f.Operation("OnPlayButtonPressed", this, &StartMenuController::OnPlayButtonPressed);
}

void StartMenuController::OnCreate() {
  constexpr int kFrames = 10;
  // Builds the names from loader1 to loader10, in the order in which Preload shows them.
  for (int i = 1; i <= kFrames; ++i)
    frames_.push_back(Utils::LoadSprite("gui/Loader/loader" + std::to_string(i)));
  shouldPlayMusic_ = IsMusicOn();
}
void StartMenuController::OnEnable() {
  // Ended again in OnDisable, so a menu that is switched off does not hear this event.
  heard_.To(QVSystemSettings::MusicSettingChangeCallback, this, &StartMenuController::MusicChange);
}
void StartMenuController::OnDisable() { heard_.End(); }

void StartMenuController::OnStart() {
  Messenger<>::removeAllListeners();
  TouchManager::AddListener(TouchPriority::GUIControls, this);
  Cover(1, 0, 2);
  if (shouldPlayMusic_) PlayMusic();
  m_Forest->SetClip(Utils::Sound("Sounds/atm_forest"));
  m_Forest->SetLoop(true);
  m_Forest->Play();
}

void StartMenuController::PlayMusic() {
  m_AudioSource->SetClip(Utils::Sound("Sounds/music_passenger_station"));
  m_AudioSource->SetVolume(0.6f);
  m_AudioSource->SetLoop(true);
  m_AudioSource->Play();
}
void StartMenuController::MusicChange() {
  if (std::exchange(shouldPlayMusic_, IsMusicOn()) == shouldPlayMusic_) return;
  shouldPlayMusic_ ? PlayMusic() : m_AudioSource->Stop();
}
void StartMenuController::OnPause(bool paused) {
  if (!paused) MusicChange();
}

void StartMenuController::Cover(float from, float to, float seconds) {
  Tweens::Of(m_Fade->Owner())
      .Run({"cover", seconds, 0, Easing::kLinear},
           {this, [this, from, to](float share) {
              m_Fade->SetColor(m_Fade->GetColor().WithAlpha(Lerp(from, to, share)));
            }});
}
void StartMenuController::ScaleButton(float to, float seconds) {
  Tweens& tweens = Tweens::Of(m_PlayButton->Owner());
  // A quick release comes while the button is still growing; without the stop, two tweens would
  // pull at its size.
  tweens.Stop("swell");
  tweens.Scale({"swell", seconds}, {to, to, 1});
}

bool StartMenuController::OnFingerDown(int, Vector2 position) {
  // While one finger holds the button, a second one is refused here and offered to the next
  // listener.
  if (!playButtonAcceptsTouch_ || !m_PlayButton->ContainsScreenPoint(position, nullptr)) return false;
  playButtonHasTouch_ = true;
  playButtonAcceptsTouch_ = false;
  Utils::Play("Sounds/whistle", m_AudioSource);
  ScaleButton(1.2f, 0.6f);
  return true;
}

bool StartMenuController::OnFingerUp(int, Vector2 position, float) {
  if (!std::exchange(playButtonHasTouch_, false)) return false;
  playButtonAcceptsTouch_ = true;
  // Lifted beside the button: it goes back to its normal size and, with the accept flag just set,
  // can be pressed again.
  if (!m_PlayButton->ContainsScreenPoint(position, nullptr)) {
    ScaleButton(1, 0.6f);
    return false;
  }
  playButtonAcceptsTouch_ = false;  // once is enough
  // The shrinking takes 1.8 seconds but the fade below only 0.6, and it is the end of the fade
  // that starts the game, with the button a good part of its way to nothing.
  ScaleButton(0, 1.8f);
  Ref<Image> picture = m_PlayButton->Owner().Get<Image>();
  Tween fade{"fade", 0.6f};
  fade.completed = {this, &StartMenuController::OnPlayButtonPressed};
  Tweens::Of(m_PlayButton->Owner()).Run(std::move(fade), {this, [picture](float share) {
                                                            picture->SetColor(
                                                                picture->GetColor().WithAlpha(1 - share));
                                                          }});
  return true;
}

void StartMenuController::OnPlayButtonPressed() {
  TouchManager::RemoveListener(this);
  Cover(0, 1, 1);
  StartRoutine(Preload());
}

Routine StartMenuController::Preload() {
  constexpr float kFrame = 0.0833f;
  auto loading = engine::Scenes::LoadAsync(Scenes::GameSceneName, LoadMode::kSingle);
  m_Loader->Owner().SetActive(true);
  // Ten pictures of 0.0833 seconds each make a round of about 0.83 seconds; after index 9 the
  // remainder leads back to 0.
  for (size_t i = 0; !loading->done; i = (i + 1) % frames_.size()) {
    m_Loader->SetSprite(frames_[i]);
    co_await Seconds(kFrame);
  }
}

// --- The back key

void AndroidBackButton::Fields(FieldVisitor& f) { f("m_LevelName", levelName), f("m_Fade", m_Fade); }
void AndroidBackButton::OnCreate() { BackKey::For(*this, &AndroidBackButton::Press); }

void AndroidBackButton::Press() {
  // The order matters: a press during a busy navigator is dropped before buttonPressed_ is set, so
  // a later press still counts.
  if (MirelNavigation::SceneNavigator::Instance()->IsBusy() || std::exchange(buttonPressed_, true)) return;
  Log::Info(levelName.empty() ? "AndroidBackButton -> Quitting" : "AndroidBackButton -> BackButton pressed");
  if (levelName.empty()) return Visit::GoHome();
  StartRoutine(Leave());
}

Routine AndroidBackButton::Leave() {
  constexpr float kSeconds = 0.4f;
  Log::Info("AndroidBackButton.BackButtonPressed() -> Loading " + levelName + " async.");
  // The fade is awaited, so the loading begins only once its 0.4 seconds are over.
  co_await OverTime(kSeconds, [this](float share) { m_Fade->SetColor(m_Fade->GetColor().WithAlpha(share)); });
  engine::Scenes::LoadAsync(levelName, LoadMode::kSingle);
}

}  // namespace Tracklet
