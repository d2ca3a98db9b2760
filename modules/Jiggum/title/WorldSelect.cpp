/*
 * Leads between the title, the grid of worlds and the game, and makes new worlds. The controller
 * runs each change of view as a routine and holds inTransitions_ meanwhile, so that further
 * requests are dropped; the camera's moves tell it how long to wait. WorldSelect is the root that
 * the buttons and the grid go through: it chooses and copies a premade world, prepares GameState
 * and then has the controller fade to the game. It also fades the music in its Tick, over the time
 * the controller gives it.
 */
#include "modules/Jiggum/title/WorldSelect.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "modules/Jiggum/Toy.h"
#include "modules/Jiggum/world/PremadeWorld.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubWorldSelect;

// --- The camera

void WorldSelectCamera::Fields(FieldVisitor& f) {
  f("MoveCurve", MoveCurve), f("JumpCurve", JumpCurve), f("moveDuration", moveDuration);
}
void WorldSelectCamera::FastMoveToTarget(const SceneObject& target) {
  Owner().SetPosition(Vector3(target.Position().XY(), Owner().Position().z));
}
float WorldSelectCamera::MoveToTarget(const SceneObject& target) {
  // A move still under way would go on setting the position against the new one. The duration
  // returned is for the caller to wait.
  StopAllRoutines();
  StartRoutine(Move(target.Position().XY()));
  return moveDuration;
}
Routine WorldSelectCamera::Move(Vector2 to) {
  const Vector3 from = Owner().Position();
  // The last step of the loop lies short of the end, so the exact target is set after it. With a
  // duration of 0 the loop is skipped and nothing is divided by it.
  for (float time = 0; time < moveDuration; time += Time::DeltaTime()) {
    const float share = time / moveDuration;
    Owner().SetPosition(
        Vector3(Lerp(from.XY(), to, MoveCurve(share)) + Vector2(0, 2 * JumpCurve(share)), from.z));
    co_await NextFrame();
  }
  Owner().SetPosition(Vector3(to, from.z));
}

// --- The play button

void PlayButton::Setup() {
  sphere_ = Sphere::BoundingSphereForGameObject(Owner());
  touchReceiver_ =
      std::make_shared<TouchReceiver>(WORLD, TouchReceiver::TouchCondition(this, &PlayButton::IsTouchedBy));
  button_ = std::make_unique<ButtonGesture>(touchReceiver_);
}
bool PlayButton::IsTouchedBy(const TiTouch& touch) {
  // An inactive button takes no touches, which matters while the photo button stands in its place.
  return Owner().IsActive() && !hidden_ && sphere_.Contains(Owner(), touch.In(*Camera::Main()));
}
void PlayButton::Tick() {
  // It shrinks to a thousandth when hidden, twice as fast as it grows, and swells to 1.2 while
  // pressed.
  const Vector3 target = scale_ * (hidden_ ? 0.001f : button_->PullIsPressed() ? 1.2f : 1);
  Owner().SetLocalScale(Lerp(Owner().LocalScale(), target, Clamp01(Time::DeltaTime() * (hidden_ ? 20 : 10))));
  if (!hidden_ && button_->PullReleased()) Press();
}
Routine PlayButton::PressItself() {
  co_await Seconds(1);
  Press();
}
void PlayButton::Press() {
  const float length = Hub::Play(&Hub::PlayButton);
  // Without a world there is nothing to choose from, so one is made at once; the fade lasts at
  // least as long as the sound.
  if (SavedWorlds::ListWorlds().empty()) return WorldSelect::Instance()->EnterNewWorld(length);
  WorldSelect::Instance()->Controller().GotoWorldSelect();
}

void CrossPromo::Init() { Log::Info("CrossPromo -> Init()"); }
void CrossPromo::Show() { Log::Info("CrossPromo -> Show()"); }
void CrossPromo::Hide() { Log::Info("CrossPromo -> Hide()"); }

// --- From view to view

void WorldSelectController::Fields(FieldVisitor& f) {
  f("StartScreenTransform", StartScreenTransform), f("WorldGridTransform", WorldGridTransform);
  f("m_WorldGrid", m_WorldGrid), f("m_StartScreen", m_StartScreen),
      f("m_HiddenOnFirstRun", m_HiddenOnFirstRun);
}
void WorldSelectController::Setup() {
  HardwareButtons::OnHardwareButtonClick().Add(this, &WorldSelectController::OnHardwareButtonClicked);
}

void WorldSelectController::LateSetup() {
  const float duration = Toolkit::FadeQuad::Instance()->FadeInWhite(true);
  if (!WorldSelect::FromWorld) {
    // No touches during the fade in from white; ActivateControls lets them in again.
    TouchInputSystem::system->Deactivate();
    master->StartRoutine(ActivateControls(duration));
  }
  FastGotoWorldSelect();
}
Routine WorldSelectController::ActivateControls(float delay) {
  co_await Seconds(delay);
  // On a first run the game is already being entered when the delay ends, and touches have to stay
  // off.
  if (!goesToGame_) TouchInputSystem::system->Reactivate();
}

// Who has no world yet comes into one at once.
void WorldSelectController::FastGotoWorldSelect() {
  m_WorldGrid->Activate();
  PlayButton::Instance()->SetHidden(true);
  WorldSelectCamera::Instance()->FastMoveToTarget(*WorldGridTransform);
  inStartScreen_ = false;
  const bool isFirstRun = SavedWorlds::ListWorlds().empty();
  for (const Ref<SceneObject>& object : m_HiddenOnFirstRun) object->SetActive(!isFirstRun);
  // Leaves before music and title are started, as this scene is about to go.
  if (isFirstRun) return WorldSelect::Instance()->EnterNewWorld(0);
  WorldSelect::Instance()->PlayMusicIfEnabled();
  m_StartScreen->Show();
}

// On the grid already, only the title leaves: it comes anew for those who visit it.
void WorldSelectController::GotoWorldSelect() {
  if (inTransitions_) return;
  if (!inStartScreen_) return m_StartScreen->Hide();
  inTransitions_ = true;
  master->StartRoutine(ShowGrid());
}
Routine WorldSelectController::ShowGrid() {
  PlayButton::Instance()->SetHidden(true);
  m_StartScreen->Hide();
  // The title gets a short start before the camera moves off. The grid takes touches once the
  // camera has arrived, and until then inTransitions_ holds other requests back.
  co_await Seconds(0.12f);
  co_await Seconds(WorldSelectCamera::Instance()->MoveToTarget(*WorldGridTransform));
  m_WorldGrid->Activate();
  inTransitions_ = inStartScreen_ = false;
}

void WorldSelectController::GotoStartScreen() {
  if (!std::exchange(inTransitions_, true)) master->StartRoutine(ShowTitle());
}
Routine WorldSelectController::ShowTitle() {
  // The reverse order: the grid lets go of touches first, and the play button comes back after the
  // camera's arrival.
  m_WorldGrid->Deactivate();
  co_await Seconds(WorldSelectCamera::Instance()->MoveToTarget(*StartScreenTransform));
  PlayButton::Instance()->SetHidden(false);
  m_StartScreen->Show();
  inTransitions_ = false;
  inStartScreen_ = true;
}

void WorldSelectController::GotoGame(float fadeTime) {
  // The mark is not taken back afterwards, because the scene is left: a second tap during the fade
  // changes nothing.
  if (!std::exchange(inTransitions_, true)) master->StartRoutine(FadeToGame(fadeTime));
}
Routine WorldSelectController::FadeToGame(float fadeTime) {
  goesToGame_ = true;
  // The longer of the two: with a sound of 1.2 s and a fade of 0.5 s, the scene changes after 1.2
  // s.
  fadeTime = std::max(fadeTime, Toolkit::FadeQuad::Instance()->fadeOutDuration);
  TouchInputSystem::system->Deactivate();
  m_WorldGrid->Deactivate();
  WorldSelect::Instance()->StartMusicFadeOut(fadeTime);
  Toolkit::FadeQuad::Instance()->FadeOutLoading(false);
  // The music fades over the same time, so it is silent when the next scene is loaded.
  co_await Seconds(fadeTime);
  co_await GoToScene("Loading.scene");
}

void WorldSelectController::Leave() {
  if (inTransitions_) return;
  Hub::Play(&Hub::BackButton);
  inTransitions_ = true;
  master->StartRoutine(FadeHome());
}
Routine WorldSelectController::FadeHome() {
  static constexpr float kFade = 0.3f;
  const Color white = Color::White();
  // From clear to full white; the toy is left when it is covered.
  co_await Seconds(Toolkit::FadeQuad::Instance()->Fade(white.WithAlpha(0), white, kFade));
  LeaveToy();
}

void WorldSelectController::OnHardwareButtonClicked(int button) {
  if (button != HardwareButtons::Back || inTransitions_) return;
  // Back goes one step at a time: from the grid to the title, and from there out.
  if (inStartScreen_)
    Leave();
  else
    GotoStartScreen();
}

// --- The root

void WorldSelect::Fields(FieldVisitor& f) {
  f("Controller", controller_), f("m_Music", m_Music), f("m_TutorialWorld", m_TutorialWorld);
  f("m_PremadeWorlds", m_PremadeWorlds), f("musicVolume", musicVolume);
}

void WorldSelect::Init() {
  GameState::GetApplicationData();
  InitSubComponent(touchInputSystem_);
  InitSubComponent(controller_);
  InitSubComponent(repeatTimeMotor_);
  InitSubComponent(hardwareButtons_);
}

// The first world teaches; later ones are another each time.
const PremadeWorld* WorldSelect::GetNextPremadeWorld() const {
  if (!GameState::HasShownTutorial()) return m_TutorialWorld ? &*m_TutorialWorld : nullptr;
  const size_t count = m_PremadeWorlds.size(),
               created = static_cast<size_t>(GameState::GetApplicationData().CreatedWorldsCount());
  // The tutorial world counts as created, hence the minus one: of three worlds, 1 created gives
  // index 0, 3 give 2, and 4 give 0 again. Adding count first keeps the unsigned sum from falling
  // below zero when none is counted.
  return count == 0 ? nullptr : &*m_PremadeWorlds[(created + count - 1) % count];
}

int64_t WorldSelect::CreateNewWorld() {
  Analytics::SendCreatedWorldEvent();
  // Chosen before it is counted, since the count decides which one is next. A copy that failed is
  // counted as well.
  const int64_t id = CopyPremadeWorld();
  GameState::GetApplicationData().CountCreatedWorld();
  return id;
}

// Without room on the disk the child plays in an empty one.
int64_t WorldSelect::CopyPremadeWorld() const {
  const PremadeWorld* premade = GetNextPremadeWorld();
  // An id of 0 tells EnterNewWorld's call of PrepareNewWorld that there is no copy to load.
  if (!premade) return 0;
  try {
    premade->Install();
    return SavedWorlds::NewWorldFromPremade(premade->Name());
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Jiggum] A new world can't be made ready: ") + problem.what());
    return 0;
  }
}

void WorldSelect::EnterNewWorld(float fadeTime) {
  // Asked before anything is made: GotoGame would ignore a second tap, but a further world would
  // already have been saved.
  if (controller_.IsInTransition()) return;
  GameState::PrepareNewWorld(CreateNewWorld());
  controller_.GotoGame(fadeTime);
}

// --- Its music

void WorldSelect::PlayMusicIfEnabled() {
  // A fade may have left the volume at 0, so it is set before playing. Music that plays already
  // isn't begun anew.
  m_Music->SetVolume(musicVolume);
  if (Preferences::GetInt("vlm_music_enabled", 0) != 0 && !m_Music->IsPlaying()) m_Music->Play();
}
void WorldSelect::StartMusicFadeOut(float fadeTime) {
  musicFadeTime_ = fadeTime;
  musicFadeTimestamp_ = Time::Now();
}
void WorldSelect::Tick() {
  // A negative time means that no fade is running.
  if (musicFadeTime_ < 0) return;
  // After 1.5 s of a 2 s fade the share is 0.75 and a quarter of the volume is left.
  const float share = static_cast<float>(Time::Now() - musicFadeTimestamp_) / musicFadeTime_;
  m_Music->SetVolume(musicVolume * (1 - Clamp01(share)));
  if (share < 0.99f) return;
  m_Music->Stop();
  musicFadeTime_ = -1;
}
void WorldSelect::OnPause(bool paused) {
  touchInputSystem_.OnApplicationPause(paused);
  // On the return the setting is read again, as it may have changed meanwhile. Before setup just
  // the touch input is told.
  if (paused || !IsSetUp()) return;
  if (Preferences::GetInt("vlm_music_enabled", 0) == 0)
    m_Music->Stop();
  else
    PlayMusicIfEnabled();
}

}  // namespace Jiggum
