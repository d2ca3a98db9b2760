/*
 * Carries a scene from its fade in to the load of the next one. OnStart makes sure that the
 * GameManager exists and enters this controller there; Setup then places the plant and starts
 * FadeIn. TransitionTo and LoadScene share one flag, so only the first request to leave counts.
 * Both end in LoadSceneInternal, which notes where the plant comes from, saves and moves on.
 */
#include "modules/Greenvat/game/SceneController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"
#include "modules/Greenvat/gui/GUIController.h"
#include "toolkit/screen/FadeQuad.h"
#include "toolkit/sound/MusicSwitch.h"
#include "toolkit/touch/RoradeVoriz.h"
#include "toolkit/visit/BackKey.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using Toolkit::FadeQuad;
using Toolkit::RoradeVoriz;

namespace Greenvat {

void SceneController::Fields(FieldVisitor& f) {
  f("plantHub", plantHub), f("sceneAudioHub", sceneAudioHub), f("music", music);
  f("camera", camera), f("backButton", backButton);
}

void SceneController::OnStart() {
  // Has to come first, because Game() dereferences the instance that this call provides.
  GameManager::Of(plantHub);
  Game().currentSceneController = this;
  Toolkit::BackKey::For(*this, &SceneController::OnBackKey);
  UpdateManagedBehaviour::OnStart();
  Toolkit::AudioManager::isLoadingScene = Delegate<bool()>(this, [this] { return isLoadingScene_; });
  if (music) ambientVolume_ = music->Volume();
  if (Game().previousLoadedSceneName == "ChartScene" && FadeQuad::Instance())
    FadeQuad::Instance()->FadeInNow();  // its paper covers the room
  FollowMusicSwitch();
}

void SceneController::OnDestroy() {
  UpdateManagedBehaviour::OnDestroy();
  // Another controller may have entered itself by now, and its entry must stay.
  if (Instance() == this) Game().currentSceneController = nullptr;
}

void SceneController::OnPause(bool paused) {
  if (!paused) FollowMusicSwitch();
}

void SceneController::FollowMusicSwitch() {
  if (!music) return;
  if (!Toolkit::IsMusicOn())
    music->Stop();
  else if (!music->IsPlaying())
    music->Play();
}

void SceneController::OnFrame() {
  if ((sinceSave_ += Time::DeltaTime()) < SAVE_INTERVAL) return;
  sinceSave_ = 0;
  Game().SaveData();
}

void SceneController::SetAmbientVolume(float volumeModifier) const {
  // Scales the volume found at the start, not the present one, so repeated calls don't add up: 0.8
  // at the start and a modifier of 0.5 give 0.4 each time.
  if (music) music->SetVolume(ambientVolume_ * Clamp01(volumeModifier));
}

void SceneController::StopMusic() const {
  if (music) music->Stop();
}

// --- Coming and going

void SceneController::Setup() {
  SetCurrentPlant(Game().CurrentPlant());
  // Needs the plant set just above. The wish is cleared as it is read, so one request gives one
  // greeting.
  if (std::exchange(*CharacterPlant::sayHelloOnSceneLoad, false))
    currentPlant->Reactor().React(ReactionEnum::Hello, 1);
  StartRoutine(FadeIn());
}

// Nobody is touched before the room is seen, and the way back comes last.
Routine SceneController::FadeIn() {
  // Waits for the instance to exist as well as to run, which is why the lines below can use it
  // unchecked.
  co_await While([] { return !RoradeVoriz::Instance() || !RoradeVoriz::Instance()->IsRunning(); });
  RoradeVoriz::Instance()->Deactivate();
  OnFadeInStart();
  // A cover that still lies over the scene goes away in the colour it already has, so there is no
  // jump.
  if (FadeQuad::Instance() && FadeQuad::Instance()->GetFadeValue() > 0)
    FadeQuad::Instance()->FadeInColor(FadeQuad::Instance()->GetCurrentColor());
  co_await Seconds(0.1f);
  RoradeVoriz::Instance()->Reactivate();
  co_await Seconds(0.4f);
  // Touches came back 0.4 seconds ago, but IsDoingTransition holds until here.
  isFadingIn_ = false;
  OnFadeInEnd();
  co_await While([this] { return !ShowsWayBack(); });
  if (backButton) backButton->AppearGUI();
}

void SceneController::DisappearGUI() {
  if (backButton) backButton->DisappearGUI();
}

void SceneController::HintAtWayBack() const {
  if (backButton) backButton->Flip();
}

// It is the button's, and leads out of a long tour as well.
void SceneController::OnBackKey() {
  // Where the button has the say, its own checks decide; a press it refuses doesn't fall through
  // to TransitionBack.
  if (backButton && ShowsWayBack()) return backButton->PressBackButton();
  if (!IsDoingTransition()) TransitionBack();
}

void SceneController::TransitionTo(const std::string& sceneToLoad) {
  if (std::exchange(isPreparingSceneLoad_, true)) return;
  StartRoutine(FadeOut(sceneToLoad));
}

// The name is taken by value, because the routine outlives the call that started it.
Routine SceneController::FadeOut(std::string sceneToLoad) {
  co_await EndOfFrame();
  RoradeVoriz::Instance()->Deactivate();
  OnFadeOutStart();
  if (loadSceneDelay > 0) co_await Seconds(loadSceneDelay);
  if (FadeQuad::Instance()) {
    FadeQuad& cover = *FadeQuad::Instance();
    // An empty name means the way home, here as in LoadSceneInternal.
    cover.FadeOutColor(sceneToLoad.empty() ? Color::White() : cover.loadingColor);
    co_await While([this] {
      // Takes a share of what is left in each frame: with frames of 0.05 seconds a fifth goes, so
      // 1 becomes 0.8 and then 0.64.
      if (music) music->SetVolume(music->Volume() * (1 - Clamp01(Time::DeltaTime() * 4)));
      return FadeQuad::Instance()->IsFading();
    });
  }
  LoadSceneInternal(sceneToLoad);
}

void SceneController::LoadScene(const std::string& sceneToLoad) {
  if (std::exchange(isPreparingSceneLoad_, true)) return;
  RoradeVoriz::Instance()->Deactivate();
  LoadSceneInternal(sceneToLoad);
}

void SceneController::LoadSceneInternal(const std::string& scene) {
  isLoadingScene_ = true;
  Game().previousLoadedSceneName = Owner().GetScene()->name;
  // What a station has done to the plant lasts until it leaves the lab again.
  if (Game().previousLoadedSceneName == "Lab") Game().savedNurtureEffect = NurtureEffectType::None;
  Game().SaveData();
  scene.empty() ? Toolkit::Visit::GoHome() : Toolkit::Visit::GoTo(scene);
}

// --- The plant at hand

void SceneController::ReplacePlant(Ref<CharacterPlant> plant) {
  if (currentPlant) Destroy(&currentPlant->Owner());
  currentPlant = std::move(plant);
}

CharacterPlant& SceneController::ChangeCurrentPlantDueToEvolution(int32_t plantId) {
  // The id must be changed first, since CurrentPlant looks it up. The reference returned is to the
  // plant that SetCurrentPlant has put in place.
  Game().ChangeSavedCurrentPlant(plantId);
  SetCurrentPlant(Game().CurrentPlant());
  return *currentPlant;
}

}  // namespace Greenvat
