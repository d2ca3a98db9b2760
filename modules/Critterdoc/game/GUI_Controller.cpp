/*
 * Carries the game from scene to scene and through its night. SwitchScene stores what is wanted in
 * the one controller and starts SwitchSceneIE, which hides the screen behind a curtain or a white
 * plane, passes through the loader scene and shows the new one, with the music fading alongside.
 * After a switch behind clouds EndOfGame may begin the night, with ToneDown and the reset panel;
 * ResetAllTheThings then starts a new game without changing the scene. VirtualTouch::inputBusy is
 * set at the start of a switch and cleared at its end.
 */
#include "modules/Critterdoc/game/GUI_Controller.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "framework/app/toys/ScopedAssetMap.h"
#include "framework/app/ways/BackButtonController.h"
#include "framework/app/ways/ProjectNavigator.h"
#include "framework/play/navigation/SceneNavigator.h"
#include "modules/Critterdoc/cameras/CharacterSelect_Camera.h"
#include "modules/Critterdoc/game/Shading.h"
#include "modules/Critterdoc/gui/GUI_Buttons.h"
#include "modules/Critterdoc/rooms/CharacterSelect_Character.h"

using namespace engine;

namespace Critterdoc {

void GUI_Controller::Fields(FieldVisitor& f) {
  f("CurtainClean", CurtainClean), f("CurtainStars", CurtainStars), f("CurtainClouds", CurtainClouds),
      f("waitFadeTime", waitFadeTime), f("WhitePlane", WhitePlane), f("FadePlane", FadePlane),
      f("LoaderNoColor", LoaderNoColor), f("LoaderColor", LoaderColor), f("GardinOpenSound", GardinOpenSound),
      f("GardinCloseSound", GardinCloseSound), f("GUI_SoundSource", GUI_SoundSource),
      f("EnviroDayColor", EnviroDayColor), f("EnviroNightColor", EnviroNightColor),
      f("ShadowDayAlpha", ShadowDayAlpha), f("ShadowNightAlpha", ShadowNightAlpha), f("fadeSpeed", fadeSpeed),
      f("FinalCamPanTime", FinalCamPanTime), f("WaitBeforeFade", WaitBeforeFade), f("ResetFlerp", ResetFlerp),
      f("FlerpHomeButton", FlerpHomeButton), f("FlerpRestartButton", FlerpRestartButton),
      f("forceFinishGame", forceFinishGame);
  f.Operation("StartSpitOutSomeCharactersMate", this, &GUI_Controller::StartSpitOutSomeCharactersMate);
}

void GUI_Controller::OnCreate() {
  // The first controller with a camera stays, and later ones remove themselves. One without a
  // camera does not take the place.
  if (GUIController) return Destroy(&Owner());
  Ref<Camera> camera = Get<Camera>();
  if (!camera) return Log::Error(OwnerName() + " GUI camera has no camera component");
  GUIController = this;
  GUICamera = camera;
  music_ = Get<ClinicMusic>();
  // The routines that switch scenes run on this object, so it has to outlive the scene it came
  // with.
  World::KeepForever(Owner());
  SetDay();
  music_->Begin(levelType);
  StartFade(true);
  if (levelType == CurrentLevelType::CharacterSelect) StartSpitOutSomeCharactersMate();
  const std::pair<TransitionType, Ref<SceneObject>> curtains[] = {{TransitionType::Curtain, CurtainClean},
                                                                  {TransitionType::Stars, CurtainStars},
                                                                  {TransitionType::Clouds, CurtainClouds}};
  for (const auto& [type, curtain] : curtains) {
    // A type without a curtain keeps an empty entry, and SwitchSceneIE then switches without one.
    if (!curtain) continue;
    Ref<SceneObject> copy = Instantiate(curtain, &Owner());
    copy->SetLocalPosition({0, -5.1f, 2});
    curtains_[static_cast<int>(type)] = copy->GetBelow<Animation>(Inactive::kInclude);
  }
}

void GUI_Controller::CleanUp() {
  music_->StopAll();
  Shading::Forget();
  GUICamera = nullptr;
}

// night runs from 0 for day to 1 for night. At 0.25 colour and shadow are a quarter of the way to
// their night values, and the last value is 0.75.
void GUI_Controller::SetShading(float night) {
  Shading{Lerp(EnviroDayColor, EnviroNightColor, night), Lerp(ShadowDayAlpha, ShadowNightAlpha, night),
          1 - night}
      .Apply();
}

// --- From scene to scene

void GUI_Controller::SwitchScene(const std::string& NewScene, TransitionType newTransition,
                                 bool forceMusicFade, bool useLoader) {
  if (!GUIController) return;
  GUI_Controller& gui = *GUIController;
  // The routine takes no arguments and reads these fields, so they are filled in before it starts.
  gui.newScene_ = NewScene;
  gui.UseTransitionType = newTransition;
  gui.levelType = Game_Controller::GetCurrentLevelType(NewScene);
  gui.music_->forceMusicFade = forceMusicFade;
  gui.useLoader = useLoader;
  gui.StartRoutine(gui.SwitchSceneIE());
}

Routine GUI_Controller::SwitchSceneIE() {
  VirtualTouch::inputBusy = true;
  VornaletApp::BackButtonController::LeaveKeyToModule(true);
  Game_Controller::curLevelType = levelType;
  music_->Choose(levelType);
  // A curtain goes first; Fade has none and uses the white plane, and what remains switches
  // openly.
  Ref<Animation> curtain = curtains_[static_cast<int>(UseTransitionType)];
  if (curtain)
    co_await BehindCurtain(curtain);
  else if (UseTransitionType == TransitionType::Fade)
    co_await BehindWhite();
  else
    co_await DoSceneSwitch();
  Game_Controller::characterWasSelected = false;
  VirtualTouch::inputBusy = false;
}

Routine GUI_Controller::BehindCurtain(Ref<Animation> curtain) {
  bool isStars = UseTransitionType == TransitionType::Stars;
  float len = curtain->Clip()->Length();
  curtain->Play("Close");
  SayLike(GUI_SoundSource, GardinCloseSound);
  if (isStars) {
    // The jingle needs quiet: the music dips for the first third of the clip, and the jingle then
    // has the other two. For a clip of 3 s that is about 1 s and 2 s.
    co_await music_->Dip(len * 0.333f);
    music_->PlayJingle();
    co_await Seconds(len * 0.667f);
  } else {
    music_->SetMusicFade(false, len);
    co_await Seconds(len);
  }
  // Touches that began in the old scene must not reach the new one.
  VirtualTouch::VTouches.clear();
  // With stars the music is not silenced, as the jingle has only just begun.
  if (!isStars) music_->Silence();
  co_await DoSceneSwitch();
  co_await Seconds(0.25f);

  curtain->Play("Open");
  SayLike(GUI_SoundSource, GardinOpenSound);
  // EndOfGame also hides home buttons, so it is asked only after clouds; the order of the two
  // conditions matters.
  bool isDone = UseTransitionType == TransitionType::Clouds && EndOfGame();
  if (isDone) {
    music_->ChooseSnore();
    // Not awaited: the night falls while the switch comes to its end and input is freed.
    StartRoutine(ToneDown(len));
  }
  if (isDone || levelType == CurrentLevelType::CharacterSelect || levelType == CurrentLevelType::Heal)
    music_->FadeIn(1);
  // Waits for only half of the clip's length, so touches work again before the curtain is fully
  // open.
  if (isStars)
    co_await music_->Rise(len * 0.5f);
  else
    co_await Seconds(len * 0.5f);
}

Routine GUI_Controller::BehindWhite() {
  StartFade(false);
  if (music_->forceMusicFade) music_->SetMusicFade(false, waitFadeTime);
  co_await Seconds(waitFadeTime);
  // FadeTheScreen switches its plane off a frame after it ends, so this one keeps the screen white
  // during the load.
  WhitePlane->SetActive(true);
  co_await DoSceneSwitch();
  co_await Seconds(0.25f);
  WhitePlane->SetActive(false);
  // The fade starts at full white and takes over from the plane just hidden.
  StartFade(true);
  if (music_->forceMusicFade) music_->SetMusicFade(true, waitFadeTime);
  co_await Seconds(waitFadeTime * 0.5f);
}

Routine GUI_Controller::GoTo(std::string scene) {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  // Whoever leaves the toy just now ends this here.
  while (VornaletApp::ProjectNavigator::Instance()->IsBusy()) co_await NextFrame();
  navigator->TryNavigateToScene(VornaletApp::ScopedAssetMap::GetSceneReference(scene + ".scene"), nullptr,
                                nullptr, nullptr, true, true);
  while (navigator->IsBusy()) co_await NextFrame();
}

Routine GUI_Controller::DoSceneSwitch() {
  // Stays set through both scene changes and the spawning of animals, and is cleared only when the
  // loader is gone.
  Game_Controller::isLoading = true;
  co_await GoTo("_Loader");
  bool hasAnimals = levelType == CurrentLevelType::CharacterSelect;
  // The character selection alone shows a loader, because its animals are spawned one by one
  // below.
  if (hasAnimals) ShowLoader(UseTransitionType == TransitionType::Fade ? LoaderColor : LoaderNoColor);
  co_await Seconds(0.1f);
  // Done between the scenes, so that the shading of a night does not carry over.
  SetDay();
  co_await GoTo(newScene_);
  if (hasAnimals) co_await SpitOutSomeCharactersMate();
  ShowLoader(nullptr);
  Game_Controller::isLoading = false;
}

void GUI_Controller::StartFade(bool fadeIn) {
  // Two fades at once would both write the colour of the same plane, so a new one replaces the
  // old.
  StopRoutine("FadeTheScreen");
  StartRoutine(FadeTheScreen(fadeIn), "FadeTheScreen");
}

Routine GUI_Controller::FadeTheScreen(bool fadeIn) {
  if (!FadePlane) co_return;
  FadePlane->Owner().SetActive(true);
  for (float t = 0;; t = std::min(t + Time::DeltaTime() / waitFadeTime, 1.f)) {
    FadePlane->SetColor(Color::White().WithAlpha(fadeIn ? 1 - t : t));
    // The comparison is exact because the step is capped at 1.
    if (t == 1) break;
    co_await NextFrame();
  }
  // Lets the final colour stand for a frame before the plane goes off.
  co_await NextFrame();
  FadePlane->Owner().SetActive(false);
}

void GUI_Controller::ShowLoader(const Ref<SpriteAnimsHelper>& loader) {
  // The loader shown before is hidden first, so passing null just hides it.
  if (UseThisLoader) UseThisLoader->Owner().SetActive(false);
  UseThisLoader = loader;
  if (!loader) return;
  loader->Owner().SetActive(true);
  loader->SetFrame(0);
}

// One after the other, so that the loader is seen to move.
Routine GUI_Controller::SpitOutSomeCharactersMate() {
  co_await NextFrame();
  std::vector<Ref<CharacterSelect_Character>> animals = World::FindAll<CharacterSelect_Character>();
  for (const Ref<CharacterSelect_Character>& animal : animals) {
    // One frame of the loader per animal: with 12 animals it moves 12 frames in at least 0.12 s.
    if (UseThisLoader) UseThisLoader->AdvanceAnimation(1);
    co_await Seconds(0.01f);
    // Tested after the wait, in which the animal may have gone.
    if (animal) animal->SpawnMyAnimal();
  }
}

// --- The night

bool GUI_Controller::EndOfGame() {
  // The result is kept in Game_Controller as well as returned.
  Game_Controller::gameIsDone = forceFinishGame || Game_Controller::AllAreHealed();
  if (!Game_Controller::gameIsDone) return false;
  for (const Ref<GUI_Button_Home>& button : World::FindAll<GUI_Button_Home>())
    if (FlerpHomeButton.Get() != button.Get()) {
      // Remembered so that ResetAllTheThings can bring it back; the panel's own home button stays
      // on.
      disabledHomeButton_ = button;
      button->Owner().SetActive(false);
    }
  return true;
}

Ref<CharacterSelect_Camera> GUI_Controller::SelectCamera() {
  Ref<Camera> camera = Camera::Main();
  return camera ? camera->GetBelow<CharacterSelect_Camera>() : nullptr;
}

Routine GUI_Controller::ToneDown(float waitTime) {
  if (Ref<CharacterSelect_Camera> rooms = SelectCamera())
    rooms->StartPan(rooms->Limits().y, rooms->Limits().x + 1.6f, FinalCamPanTime, waitTime * 0.5f, true);
  // Runs beside the darkening and brings the panel half a second after the pan time: 4 s make 4.5
  // s.
  StartRoutine(ResetFlerpShow(FinalCamPanTime + 0.5f));
  for (const Ref<CharacterSelect_Character>& animal : World::FindAll<CharacterSelect_Character>())
    animal->FallAsleep();
  co_await Seconds(WaitBeforeFade);
  for (float t = 0; t < 1; co_await NextFrame()) {
    // The night takes 1 / fadeSpeed seconds to fall, so a speed of 0.5 means 2 s.
    t = std::min(t + Time::DeltaTime() * fadeSpeed, 1.f);
    SetShading(t);
  }
}

void GUI_Controller::PlacePanelButtons() const {
  for (const Ref<GUI_Element>& button : {FlerpHomeButton, FlerpRestartButton})
    if (button) button->UpdateScreenPosFromWorld();
}

Routine GUI_Controller::ResetFlerpShow(float waitTime) {
  co_await Seconds(waitTime);
  if (!ResetFlerp) co_return;
  ResetFlerp->Owner().SetActive(true);
  ResetFlerp->Play("ResetButtonEnter");
  co_await Seconds(ResetFlerp->Clip()->Length());
  // The clip has moved the buttons, so their screen positions are taken anew once it is over.
  PlacePanelButtons();
}

Routine GUI_Controller::PutPanelAway() {
  // Not cleared here when the panel is gone; ResetAllTheThings frees the input at its end.
  VirtualTouch::inputBusy = true;
  ResetFlerp->Play("ResetButtonAway");
  co_await Seconds(ResetFlerp->Clip()->Length());
  PlacePanelButtons();
}

Routine GUI_Controller::ResetAllTheThings() {
  ResetFlerp->Owner().SetActive(false);  // first: the back key is for the home button that is enabled last
  Game_Controller::NewGame();
  music_->forceMusicFade = true;
  music_->Choose(CurrentLevelType::CharacterSelect);
  music_->SetMusicFade(false, waitFadeTime);
  StartFade(false);
  // What follows would be seen, so it waits until the screen is white.
  co_await Seconds(waitFadeTime);

  music_->Silence();
  WhitePlane->SetActive(true);
  SetDay();
  Game_Controller::isLoading = true;
  // The old animals are sent away before the spawning below fills the same rooms again.
  for (const Ref<CharacterSelect_Character>& animal : World::FindAll<CharacterSelect_Character>())
    animal->SendAway();
  music_->PlayAlarm();
  co_await Seconds(0.1f);

  ShowLoader(LoaderColor);
  co_await SpitOutSomeCharactersMate();
  ShowLoader(nullptr);
  if (disabledHomeButton_) disabledHomeButton_->Owner().SetActive(true);
  co_await Seconds(0.75f);

  Game_Controller::isLoading = false;
  // Started before the white plane goes, so that the fade plane takes over the cover.
  StartFade(true);
  WhitePlane->SetActive(false);
  music_->SetMusicFade(true, waitFadeTime);
  music_->forceMusicFade = false;
  if (Ref<CharacterSelect_Camera> rooms = SelectCamera()) rooms->StartOpeningPan(1.58f);
  co_await Seconds(waitFadeTime * 0.5f);
  VirtualTouch::inputBusy = false;
}

}  // namespace Critterdoc
