/*
 * Turns taps, tools and buttons into what the doll's scene shows. A tap on a part goes through
 * ZoomTo, one beside the doll through BackToEditCharacter; both reach SwitchState, which writes
 * Game's menu and view and remembers those left behind, and ZoomStart, which sends the camera off.
 * Panels slide on timers started with the change, and input stays off until EnableInput's timer
 * ends. Stamps and face pieces come from strips filled at the start, and go to the input manager
 * with the finger that took them. The order matters: slides read what the switch has written.
 */
#include "modules/Facelet/game/UserInteraction.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "modules/Facelet/Toy.h"
#include "modules/Facelet/box/AnimateBox.h"
#include "modules/Facelet/box/ChangeBackgroundPattern.h"
#include "modules/Facelet/debug/SavedDoll.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/doll/RotationManager3D.h"
#include "modules/Facelet/gui/ColorSelectWheel.h"
#include "modules/Facelet/gui/StripItem.h"
#include "modules/Facelet/paint/FaceHand.h"
#include "modules/Facelet/paint/Loose.h"
#include "modules/Facelet/sounds/Sounds.h"
#include "modules/Facelet/touch/InputManager.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Facelet {

void UserInteraction::Fields(FieldVisitor& f) {
  f("characterAnimation", characterAnimation), f("inputManager", inputManager), f("animateBox", animateBox);
  f("background", background), f("loose", loose), f("photoFrame", photoFrame), f("views", views),
      f("tallCamera", tallCamera);
  f("panelEditCharBottom", panelEditCharBottom), f("panelZoomedInHead", panelZoomedInHead);
  f("panelZoomedInChest", panelZoomedInChest), f("panelBackDrop", panelBackDrop),
      f("panelColorPicker", panelColorPicker);
  f("panelStamps", panelStamps), f("panelFaceStamps", panelFaceStamps), f("panelColorWheel", panelColorWheel);
  f("newHomeButton", newHomeButton), f("newBackButton", newBackButton), f("tabs", tabs), f("wheel", wheel);
  f("wheelButton", wheelButton), f("whitePlane", whitePlane);
  f("toolsBGInClip", toolsBGInClip), f("toolsBGOutClip", toolsBGOutClip),
      f("toolsButtonsInClip", toolsButtonsInClip);
  f("toolsButtonsOutClip", toolsButtonsOutClip), f("toolsPapersInClip", toolsPapersInClip);
  f("toolsPapersOutClip", toolsPapersOutClip), f("facepartTakeClip", facepartTakeClip),
      f("facepartTake2Clip", facepartTake2Clip);
  f("facepartAwayClip", facepartAwayClip), f("stampTakeClip", stampTakeClip), f("stickerJump", stickerJump);
  f("colorPickerButtonClip", colorPickerButtonClip), f("charTapClip", charTapClip), f("placeClip", placeClip);
  f("menuButtonClip", menuButtonClip), f("swipeClip", swipeClip);
  f("colorModifier", colorModifier), f("colors", colors), f("stamps", stamps), f("wornStamps", wornStamps);
  f("facePieces", facePieces), f("faceParts", faceParts), f("firstFace", firstFace);
  f("stampItem", stampItem), f("faceItem", faceItem), f("swatch", swatch);
  f("paintStrip", paintStrip), f("stampStrip", stampStrip), f("faceStrip", faceStrip);
  f.Operation("TappedOnPaintMenu", this, &UserInteraction::TappedOnPaintMenu);
  f.Operation("TappedOnStampMenu", this, &UserInteraction::TappedOnStampMenu);
  f.Operation("TappedOnFaceStampMenu", this, &UserInteraction::TappedOnFaceStampMenu);
  f.Operation("BackToEditCharacter", this, &UserInteraction::BackToEditCharacter);
  f.Operation("SwitchBackgroundPattern", this, &UserInteraction::SwitchBackgroundPattern);
  f.Operation("TappedOnColorSelectWheel", this, &UserInteraction::TappedOnColorSelectWheel);
  f.Operation("ClearCharacter", this, &UserInteraction::ClearCharacter);
  f.Operation("ButtonPhoto", this, &UserInteraction::ButtonPhoto);
  f.Operation("NavigateToProject", this, &UserInteraction::NavigateToProject);
  f.Operation("BackToStartMenu", this, &UserInteraction::BackToStartMenu);
}

void UserInteraction::OnStart() {
  Game::gameState = GameState::EditCharacter;
  Game::menuState = MenuState::None;
  Game::editedBodyPart = "None";
  faceHand_ = std::make_unique<FaceHand>(*this);
  if (Screen::Height() > 1.7f * static_cast<float>(Screen::Width())) views.at(0).camera.z = tallCamera;
  Camera::Main()->Owner().SetPosition(views.at(0).camera);
  // On a narrow screen the wheel would cover the face.
  const float narrow =
      std::min(1.f, static_cast<float>(Screen::Width() * 16) / static_cast<float>(Screen::Height() * 9));
  panelColorWheel->Owner().SetLocalScale({narrow, narrow, 1});
  // The strips come before CheckMaxFaceparts, which goes through their items. The face comes
  // before it, too, since it counts the pieces on the doll.
  FillStrips();
  Ref<LoadCharacter> saved = characterAnimation->Get<LoadCharacter>();
  if (saved && saved->IsActiveAndEnabled())
    saved->Load(*facePieces);
  else
    GiveFace(*ViewOf(GameState::ZoomedInHead).parts[0], firstFace, *facePieces);
  CheckMaxFaceparts();
  photoFrame->willTake.Add([this] { Photograph(true); });
  photoFrame->didClose.Add([this] { Photograph(false); });
  animateBox->HideAllButtons.Add([this](bool hide) { HideAllButtons(hide); });
  animateBox->ShowWayHome.Add([this] { Fade(newHomeButton, true); });
  animateBox->Clear.Add([this] { Wipe(); });
  animateBox->IsOut.Add([this] { LoadDelayedPictures(); });
  // Both begin unseen and out of the finger's way. The home button fades in when the box asks for
  // it, the back button a second after the camera set off for a part.
  for (const Ref<CanvasGroup>& button : {newHomeButton, newBackButton}) {
    button->SetAlpha(0);
    button->SetBlocksRaycasts(false);
  }
}

void UserInteraction::OnFrame() {
  // Near a part the camera is placed anew in each frame, so it keeps up when the doll is turned.
  // While MoveCamera is at work it is left alone.
  if (Game::IsZoomed() && !characterAnimation->isZooming)
    Camera::Main()->Owner().SetPosition(CameraFor(ViewOf(Game::gameState)));
  if (!Input::KeyWentDown(Key::kEscape) || characterAnimation->isZooming) return;
  // The key undoes the innermost thing first: the photo, then the near view, then the whole visit.
  if (photoFrame->IsBusy())
    photoFrame->ClosePhoto();
  else if (Game::IsZoomed())
    BackToEditCharacter();
  else
    NavigateToProject();
}

// --- Sounds that several play

void UserInteraction::PlayJump() const { PlaySound(stickerJump); }
void UserInteraction::PlayTake2() const { PlaySound(facepartTake2Clip); }
void UserInteraction::PlayPlaced() const { PlaySound(placeClip); }
void UserInteraction::PlayAwayDelayed() { PlayDelayedAudio(facepartAwayClip, 0.2f); }
void UserInteraction::WaitForFall() {
  inputManager->DisableInput();
  EnableInput(Loose::kHop + Loose::kFall);
}
void UserInteraction::PlayDelayedAudio(const Ref<AudioClip>& clip, float delay) {
  if (delay <= 0) return PlaySound(clip);
  CallAfter(delay, [clip] { PlaySound(clip); });
}

// --- Which part is near

void UserInteraction::Tap(Vector2 position) {
  Ref<BodyPart> part = PartNear(position);
  if (!part) {
    if (Game::IsZoomed() && !characterAnimation->isZooming) BackToEditCharacter();
    return;
  }
  if (part == selectedBodyPart_) {
    // The part is near already, so a second tap belongs to the tool, and here just paint has a use
    // for it.
    if (Game::menuState == MenuState::Paint) linePaint_.Tap(position);
    return;
  }
  // The legs share one view. From one to the other just the selection changes, with no sound and
  // no camera move.
  bool otherLeg = Game::gameState == GameState::ZoomedInLegs && part->OwnerName().starts_with("Leg");
  selectedBodyPart_ = part;
  if (otherLeg) return;
  PlaySound(charTapClip);
  ZoomTo(*part);
}

void UserInteraction::ZoomTo(const BodyPart& part) {
  // The place of the view in the list becomes the GameState, so views has to keep the enum's
  // order, and the part has to be in one of them. Found at place 1, it gives ZoomedInHead.
  auto view = std::find_if(views.begin(), views.end(), [&part](const View& one) {
    return std::find(one.parts.begin(), one.parts.end(), &part) != one.parts.end();
  });
  auto state = static_cast<GameState>(view - views.begin());
  // From the whole doll the menu is None, so the one used last comes back; if that is None as
  // well, Paint opens.
  MenuState menu = Game::menuState != MenuState::None ? Game::menuState : previousMenu_;
  SwitchState(state, menu == MenuState::None ? MenuState::Paint : menu);
  // SwitchToGameState resets the turn just on the way in from the whole doll. From another part to
  // an arm it has to be asked for here.
  if (state == GameState::ZoomedInLeftArm || state == GameState::ZoomedInRightArm)
    characterAnimation->ResetRotation();
  ZoomStart();
}

void UserInteraction::ZoomFullBody() {
  selectedBodyPart_ = nullptr;
  inputManager->DisableInput();
  characterAnimation->ResumeAnimation();
  // This needs the view that is being left, so it comes before SwitchState writes over it.
  characterAnimation->StopCharacterPose(Game::gameState);
  SwitchState(GameState::EditCharacter, MenuState::None);
  characterAnimation->ResetRotation();
  ZoomStart();
}
void UserInteraction::BackToEditCharacter() {
  if (!Game::IsZoomed()) return;
  // The zoom goes first: it stores the menu and the view left behind in previousMenu_ and
  // previousState_, and the slides take their panels from these.
  ZoomFullBody();
  TweenToEditCharacterState();
}

void UserInteraction::SwitchState(GameState gState, MenuState mState) {
  bool hasFace = gState == GameState::EditCharacter || gState == GameState::ZoomedInHead;
  // Pieces for the face have no use away from the head, so with another part near the menu falls
  // back to Paint.
  if (mState == MenuState::Faceparts && !hasFace) mState = MenuState::Paint;
  // The wheel closes before the menu changes, since a change to Stamps may open it again. The menu
  // changes before the view, because the view's slides read Game::menuState and previousMenu_.
  wheel->Close();
  if (mState != Game::menuState) SwitchToMenuState(mState);
  if (gState != Game::gameState) SwitchToGameState(gState);
  SetCheckbox();
}

void UserInteraction::SwitchToMenuState(MenuState state) {
  // None isn't remembered. After Stamps, None and a new zoom, previousMenu_ is still Stamps, which
  // is how ZoomTo finds it.
  if (Game::menuState != MenuState::None) previousMenu_ = Game::menuState;
  Game::menuState = state;
  if (Ref<SlidingPanel> paper = PaperOf(state)) StartRoutine(LoadPictures(paper), paper->OwnerName());
  if (state == MenuState::Paint)
    CallAfter(0.22f, [this] { CenterSelectedColor(); });  // when its strip is there
  ShowColorWheel(state == MenuState::Stamps);
}

void UserInteraction::SwitchToGameState(GameState state) {
  GameState before = Game::gameState;
  // From head to body with Faceparts open, SwitchState has just made the menu Paint. ChangeMenu,
  // which would exchange the papers, isn't part of this way, so it is done here.
  bool faceGaveWay = state != GameState::ZoomedInHead && state != GameState::EditCharacter &&
                     before != GameState::EditCharacter && Game::menuState == MenuState::Paint &&
                     previousMenu_ == MenuState::Faceparts;
  if (faceGaveWay) TweenPaperInOut(MenuState::Paint);
  SaveWhatWasNear(before);
  // Written before the slides start, as TweenFromEditCharacterState takes its buttons from
  // Game::gameState; the old value lives on in before.
  Game::gameState = state;
  if (before == GameState::EditCharacter) {
    CallAfter(0.82f, [this] { CenterSelectedColor(); });
    characterAnimation->ResetRotation();
    TweenFromEditCharacterState();
  } else if (state != GameState::EditCharacter &&
             (state == GameState::ZoomedInHead || before == GameState::ZoomedInHead)) {
    TweenButtonsInOut(before, state);
  }
  // It is never EditCharacter after a change: coming from the whole doll it takes the view
  // entered, otherwise the one left. So there is a button panel to slide out on the way back.
  previousState_ = before == GameState::EditCharacter ? state : before;
}

void UserInteraction::SaveWhatWasNear(GameState view) const {
  Ref<SaveCharacter> save = characterAnimation->Get<SaveCharacter>();
  if (!save || !save->IsActiveAndEnabled() || view == GameState::EditCharacter) return;
  // The legs' view is saved under one name for its parts. The others go by the first part in their
  // list, so the order of that list matters.
  save->Save(view == GameState::ZoomedInLegs ? "Legs" : ViewOf(view).parts[0]->OwnerName());
}

void UserInteraction::ChangeMenu(MenuState menu) {
  if (Game::menuState == menu || !Game::IsZoomed()) return;
  PlaySound(menuButtonClip);
  SwitchState(Game::gameState, menu);
  TweenPaperInOut(menu);
}

// The chosen tab stands a little higher.
void UserInteraction::SetCheckbox() {
  if (Game::menuState == MenuState::None) return;
  const char* chosen = Game::menuState == MenuState::Paint    ? "Paint"
                       : Game::menuState == MenuState::Stamps ? "Stamp"
                                                              : "Face";
  for (const Ref<SceneObject>& tab : tabs) {
    RectTransform& rect = *RectTransform::Of(tab.Get());
    rect.SetAnchoredPosition({rect.AnchoredPosition().x, tab->Name().starts_with(chosen) ? 20.f : 0.f});
  }
}

// --- The camera

void UserInteraction::ZoomStart() {
  // The state has to be switched by now, since the target is read from it. isZooming then keeps
  // OnFrame's camera, the back key and taps beside the doll quiet until ZoomComplete.
  StartRoutine(MoveCamera(ViewOf(Game::gameState)), "zoom");
  characterAnimation->isTutorial = false;
  characterAnimation->isZooming = true;
  inputManager->Get<RotationManager3D>()->Stop();
  if (!Game::IsZoomed()) return;
  characterAnimation->PlayCharacterPose();
  characterAnimation->Get<AnimControl>()->Reset2DAnim();
}

// An arm that is turned stays before it: it goes round the doll's middle.
Vector3 UserInteraction::CameraFor(const View& view) const {
  const Vector3 beside{view.camera.x, 0, 0};
  // Only the sideways share turns with the doll. With x at 2 and the doll turned by 180 degrees it
  // becomes -2, while height and distance stay.
  return view.camera - beside + characterAnimation->Owner().LocalRotation() * beside;
}

Routine UserInteraction::MoveCamera(const View& view) {
  SceneObject& camera = Camera::Main()->Owner();
  Vector3 from = camera.Position();
  Quaternion turnFrom = camera.LocalRotation(), turnTo = Quaternion::Euler(view.tilt, 0, 0);
  // The way takes one second. The target is worked out again in each frame, because the doll may
  // turn meanwhile, and Clamp01 keeps the last step from going past the end.
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime());
    float share = EaseOut(Easing::kQuintic, t);
    camera.SetPosition(Lerp(from, CameraFor(view), share));
    camera.SetLocalRotation(Slerp(turnFrom, turnTo, share));
  }
  ZoomComplete();
}

void UserInteraction::ZoomComplete() {
  characterAnimation->isZooming = false;
  // Back at the whole doll it reacts to what was done, unless a photo holds it still. The name is
  // cleared either way, so nothing is answered twice.
  if (!Game::IsZoomed() && !characterAnimation->isFrozen)
    characterAnimation->PlayReaction(Game::editedBodyPart);
  Game::editedBodyPart = "None";
}

// --- What slides when. All times are from the beginning of the change.

constexpr SlidingPanel::Slide In(float delay, float duration) {
  return {delay, duration, Easing::kBack, EaseSide::kOut};
}
constexpr SlidingPanel::Slide Out(float delay, float duration) {
  return {delay, duration, Easing::kExponential, EaseSide::kIn};
}

Ref<SlidingPanel> UserInteraction::PaperOf(MenuState menu) const {
  // There is no paper for None, Headparts and Accessories. Who slides the result in without a
  // check must ask for one of the other three.
  if (menu == MenuState::Paint) return panelColorPicker;
  if (menu == MenuState::Stamps) return panelStamps;
  return menu == MenuState::Faceparts ? panelFaceStamps : nullptr;
}

void UserInteraction::EnableInput(float delay) {
  // One name serves all of these timers. When the face menu gives way from head to body, two are
  // asked for in one change: 0.51 s for the papers, then 0.75 s for the buttons.
  CallAfter(
      delay, [this] { inputManager->EnableInput(); }, "input");
}

void UserInteraction::TweenFromEditCharacterState() {
  inputManager->DisableInput();
  DisableEditCharacterButtonColliders(true);
  // Each begins before the last has settled: buttons from 0.4 to 0.7, the backdrop from 0.55 to
  // 1.05, the paper from 0.8 to 1.2. Input at 1.3 is later than all of them.
  TweenEditCharacter(0.01f, false);
  PlayDelayedAudio(toolsBGInClip, 0.35f);
  ButtonsOf(Game::gameState)->In(In(0.4f, 0.3f));
  panelBackDrop->In(In(0.55f, 0.5f));
  PlayDelayedAudio(toolsPapersInClip, 0.6f);
  PaperOf(Game::menuState)->In(In(0.8f, 0.4f));
  // The view is asked after the second, not before, so the button stays away if the doll is whole
  // again by then.
  CallAfter(1, [this] { Fade(newBackButton, Game::IsZoomed()); });
  EnableInput(1.3f);
}

void UserInteraction::TweenButtonsInOut(GameState from, GameState to) {
  inputManager->DisableInput();
  PlaySound(toolsButtonsOutClip);
  ButtonsOf(from)->Out(Out(0, 0.3f));
  PlayDelayedAudio(toolsButtonsInClip, 0.3f);
  ButtonsOf(to)->In(In(0.3f, 0.4f));
  EnableInput(0.75f);
}

void UserInteraction::TweenPaperInOut(MenuState menu) {
  inputManager->DisableInput();
  // previousMenu_ must be the menu just left. Its paper is out at 0.2, the new one in at 0.5, and
  // input back at 0.51.
  if (Ref<SlidingPanel> before = PaperOf(previousMenu_)) before->Out(Out(0, 0.2f));
  PlayDelayedAudio(toolsPapersInClip, 0.1f);
  PaperOf(menu)->In(In(0.2f, 0.3f));
  EnableInput(0.51f);
}

void UserInteraction::TweenToEditCharacterState() {
  inputManager->DisableInput();
  Fade(newBackButton, false);
  // The way in, backwards: the paper until 0.3, buttons until 0.4, the backdrop until 0.5. Then
  // the bottom panel comes, and input returns at 0.6 while that slides on until 0.9.
  if (Ref<SlidingPanel> before = PaperOf(previousMenu_)) before->Out(Out(0, 0.3f));
  PlayDelayedAudio(toolsButtonsOutClip, 0.2f);
  ButtonsOf(previousState_)->Out(Out(0.2f, 0.2f));
  PlayDelayedAudio(toolsBGOutClip, 0.2f);
  panelBackDrop->Out(Out(0.2f, 0.3f));
  TweenEditCharacter(0.5f, true);
  CallAfter(0.6f, [this] { DisableEditCharacterButtonColliders(false); });
  EnableInput(0.6f);
}

void UserInteraction::TweenEditCharacter(float delay, bool in) {
  PlayDelayedAudio(in ? toolsPapersInClip : toolsPapersOutClip, delay);
  in ? panelEditCharBottom->In(In(delay, 0.4f)) : panelEditCharBottom->Out(In(delay, 0.4f));
}

void UserInteraction::HideAllButtons(bool hide) {
  hide ? inputManager->DisableInput() : inputManager->EnableInput();
  DisableEditCharacterButtonColliders(hide);
  TweenEditCharacter(0, !hide);
}

void UserInteraction::DisableEditCharacterButtonColliders(bool hide) {
  Log::Info(Format("HIDE = {0}", hide));
  // Besides the log line it acts on the home button alone: hide set to true takes it away.
  Fade(newHomeButton, !hide);
}

void UserInteraction::Fade(const Ref<CanvasGroup>& button, bool shown) {
  // Touches are switched at once, not with the alpha: a button that fades out can't be pressed any
  // more.
  button->SetBlocksRaycasts(shown);
  StartRoutine(FadeButton(button, shown ? 1.f : 0.f), button->OwnerName());
}
Routine UserInteraction::FadeButton(Ref<CanvasGroup> button, float alpha) {
  // MoveTowards lands on the alpha itself, so the exact comparison comes to an end. A whole fade
  // takes 0.2 s, one begun halfway 0.1.
  while (button->Alpha() != alpha) {
    button->SetAlpha(MoveTowards(button->Alpha(), alpha, Time::DeltaTime() / 0.2f));
    co_await NextFrame();
  }
}

// --- Ways out

void UserInteraction::NavigateToProject() {
  if (!std::exchange(isLeaving_, true)) StartRoutine(Leave(0));
}
void UserInteraction::BackToStartMenu() {
  // The input is asked first: with it off, isLeaving_ stays untouched and a later press still
  // counts. Once it is set, both ways out do nothing more.
  if (!inputManager->IsEnabled() || std::exchange(isLeaving_, true)) return;
  animateBox->SlideOut(false);
  StartRoutine(Leave(animateBox->AnimationLength()));
}

Routine UserInteraction::Leave(float delay) {
  inputManager->DisableInput();
  co_await Seconds(delay);
  const float fade = delay > 0 ? 1 : FadeIn::kShort;
  whitePlane->FadeToWhite(fade);
  co_await Seconds(fade);
  Toolkit::Visit::GoHomeThrough(SceneNames::Intro);
}

// --- Tools

// Swatches are darker by the modifier than what they paint.
static Color Shown(const Color& paint, const Color& modifier) {
  // 0.5 with a modifier of -0.1 shows as 0.4, and Painted makes 0.5 of it again. What was clamped
  // is lost: 0.05 shows as 0 and comes back as 0.1.
  return {Clamp01(paint.r + modifier.r), Clamp01(paint.g + modifier.g), Clamp01(paint.b + modifier.b),
          paint.a};
}
static Color Painted(const Color& shown, const Color& modifier) {
  return Shown(shown, {-modifier.r, -modifier.g, -modifier.b, 0});
}

void UserInteraction::AddSwatches() {
  constexpr size_t kFirstChosen = 19;
  std::vector<Ref<ColorPicker>> swatches;
  for (const Color& color : colors) {
    Ref<ColorPicker> one = Instantiate(swatch, paintStrip.Get())->Get<ColorPicker>();
    one->Owner().SetName("ColorPickerButton_" + std::to_string(swatches.size()));
    one->Prepare(*this);
    one->SetColor(Shown(color, colorModifier));
    one->Get<Graphic>()->SetColor(one->GetColor());
    swatches.push_back(one);
  }
  selectedColorObj_ = swatches.at(kFirstChosen);
  linePaint_.color = Painted(colors.at(kFirstChosen), colorModifier);
  selectedColorObj_->SetChosen(true);
}

void UserInteraction::FillStrips() {
  AddSwatches();
  for (const Ref<Texture>& picture : stamps) {
    Ref<StampDrag> one = Instantiate(stampItem, stampStrip.Get())->Get<StampDrag>();
    one->Owner().SetName(picture->Name());
    one->Prepare(*this, [picture] { return picture; });
  }
  for (const std::string& name : faceParts) {
    Ref<FaceStampDrag> one = Instantiate(faceItem, faceStrip.Get())->Get<FaceStampDrag>();
    one->Owner().SetName(name);
    // The name is copied into the function, which outlives this loop. The picture is looked up
    // when the function is called, not now.
    one->Prepare(*this, [this, name] { return facePieces->PictureOf(name); });
  }
  constexpr int kFirstArm = 15;
  wheel->Fill(colors, kFirstArm);
  wheel->didSelect.Add([this](Color color) { SetStampColor(color); });
  constexpr Color kFirstColor{0.33f, 0.6f, 0.99f};
  SetStampColor(kFirstColor);
  currentPaletteBColor_ = kFirstColor;
}

// Some in each frame, from the left: the child doesn't wait for them.
void UserInteraction::LoadDelayedPictures() {
  for (MenuState menu : {MenuState::Stamps, MenuState::Faceparts})
    StartRoutine(LoadPictures(PaperOf(menu)), PaperOf(menu)->OwnerName());
}
Routine UserInteraction::LoadPictures(Ref<SlidingPanel> paper) {
  // Hidden items count, as the paper may be closed. One whose LoadPicture gives false costs no
  // frame.
  for (const Ref<StripItem>& item : paper->GetAllBelow<StripItem>(Inactive::kInclude))
    if (item->LoadPicture()) co_await NextFrame();
}

void UserInteraction::SelectColor(ColorPicker& swatch) {
  PlaySound(colorPickerButtonClip);
  linePaint_.color = Painted(swatch.GetColor(), colorModifier);
  if (selectedColorObj_ == &swatch) return;
  if (selectedColorObj_) selectedColorObj_->SetChosen(false);
  selectedColorObj_ = &swatch;
  swatch.SetChosen(true);
}

void UserInteraction::SetStampColor(const Color& color) {
  currentPaletteBColor_ = Painted(color, colorModifier);
  wheelButton->SetColor(color);
  for (const Ref<StampDrag>& one : stampStrip->GetAllBelow<StampDrag>(Inactive::kInclude))
    one->SetColor(color);
}

// It rests at its start for the first columns and at its end for the last; others stand a little in from the
// left.
void UserInteraction::CenterSelectedColor() {
  Ref<ScrollRect> strip = paintStrip->GetAbove<ScrollRect>(Inactive::kInclude);
  float room = RectTransform::Of(&strip->Owner())->Width(),
        width = RectTransform::Of(paintStrip.Get())->Width();
  constexpr int kFirst = 3, kLast = 17, kColumns = 20;
  int arm = selectedColorObj_->Arm();
  // A strip that fits has nothing to scroll, and the division below needs width to be more than
  // room.
  if (width <= room) return;
  // A strip 2000 wide in a room of 1000 has columns of 100. Arm 7 gives 5 * 100 / 1000 = 0.5,
  // which scrolls by 500 and leaves it two columns in from the left.
  float place = (static_cast<float>(arm) - 2) * width / kColumns / (width - room);
  strip->SetHorizontalNormalizedPosition(arm < kFirst ? 0 : arm >= kLast ? 1 : Clamp01(place));
}

void UserInteraction::ShowColorWheel(bool show) {
  if (!show) return panelColorWheel->Out({0.2f, 0.3f, Easing::kBack, EaseSide::kIn});
  panelColorWheel->In({0, 0.3f, Easing::kBack, EaseSide::kOut});
  // At first it opens by itself, so that it is found.
  constexpr const char* kVisits = "facelet_stampMenuVisitCount";
  // The first three visits are counted and open the wheel. With 3 stored, visits is 4 and it
  // returns without storing, so the number stays at 3.
  int visits = Preferences::GetInt(kVisits) + 1;
  if (visits < 1 || visits > 3) return;
  Preferences::SetInt(kVisits, visits);
  wheel->Open();
}
void UserInteraction::TappedOnColorSelectWheel() {
  PlaySound(colorPickerButtonClip);
  wheel->IsOpen() ? wheel->Close() : wheel->Open();
}
void UserInteraction::StripScrolls() {
  PlaySound(swipeClip);
  wheel->Close();
}

float UserInteraction::UsualSize(const std::string& stamp) const {
  constexpr float kWorn = 2.4f;
  bool worn = std::find(wornStamps.begin(), wornStamps.end(), stamp) != wornStamps.end();
  return StampRangeOf(Game::gameState).original * (worn ? kWorn : 1);
}
StampShape& UserInteraction::ShapeOf(const std::string& stamp) {
  // Each view has its own shape for a stamp. try_emplace puts the usual one there the first time,
  // and later gives back the one already there, changes included.
  return previousShapes_.try_emplace({Game::gameState, stamp}, StampShape{UsualSize(stamp), 0}).first->second;
}

bool UserInteraction::CanTake(int finger) const { return inputManager->CanTake(finger); }

void UserInteraction::TakeStamp(const std::string& name, const Ref<Texture>& picture, bool flipX, int finger,
                                Vector2 position) {
  wheel->Close();
  currentStamp_ = 1 - currentStamp_;  // the last one can be picked up until this one lies somewhere
  PlaySound(stampTakeClip);
  stamps_[currentStamp_].DragStarted(name, picture, currentPaletteBColor_, flipX, position);
  loose->Grow(0.15f);
  inputManager->TakeOver(finger, stamps_[currentStamp_]);
}

bool UserInteraction::TakeFacePart(const std::string& name, bool flipX, int finger, Vector2 position) {
  if (CheckMaxFaceparts(name)) return false;
  PlaySound(facepartTakeClip);
  faceHand_->DragStarted(FaceStampPaint::Make(*facePieces, name, flipX), position);
  loose->Grow(0.05f);
  inputManager->TakeOver(finger, *faceHand_);
  return true;
}

bool UserInteraction::CheckMaxFaceparts(const std::string& name) const {
  std::string kind = name.substr(0, name.find('_'));
  // For "Eye_7" the kind is "Eye". Eyes and eyebrows may be there four times each, other kinds
  // twice; with little memory it is two and one.
  int most = (kind == "Eye" || kind == "Eyebrow" ? 4 : 2) / (HasLittleMemory() ? 2 : 1);
  std::vector<Ref<FaceStampPaint>> face = characterAnimation->GetAllBelow<FaceStampPaint>();
  return std::count_if(face.begin(), face.end(),
                       [&kind](const auto& part) { return part->Kind() == kind; }) >= most;
}
void UserInteraction::CheckMaxFaceparts() {
  for (const Ref<FaceStampDrag>& one : faceStrip->GetAllBelow<FaceStampDrag>(Inactive::kInclude))
    one->SetFull(CheckMaxFaceparts(one->OwnerName()));
}

void UserInteraction::SwitchBackgroundPattern() { background->SwitchToNextBoxTexture(); }
// A button that was held before another one took effect still answers when it is let go.
void UserInteraction::ClearCharacter() {
  if (inputManager->IsEnabled()) animateBox->SlideOut(true);
}
void UserInteraction::Wipe() {
  for (StampPaint& stamp : stamps_) stamp.Disable();
  Undress(characterAnimation->Owner());
  Preferences::SetInt(SavedDoll::kFaceParts, 0);
  // Counted after Undress has taken the face away, so the strip opens again for each kind.
  CheckMaxFaceparts();
  background->SwitchToRandomBoxTexture();
}

void UserInteraction::ButtonPhoto() {
  if (inputManager->IsEnabled()) photoFrame->Take();
}
void UserInteraction::Photograph(bool begins) {
  Ref<AnimControl> act = characterAnimation->Get<AnimControl>();
  act->SetEnabled(!begins);  // its face stays as it is on the photo
  for (const Ref<AnimationState>& state : act->Rig().States()) state->speed = begins ? 0 : 1;
  characterAnimation->isFrozen = begins;
  inputManager->Get<RotationManager3D>()->SetEnabled(!begins);  // a spin goes on afterwards
  HideAllButtons(begins);
}

// --- What lies where

Ref<BodyPart> UserInteraction::PartAt(Vector2 position, bool inView, RaycastHit3D& hit) const {
  Ref<BodyPart> nearest;
  Ray ray = Camera::Main()->ScreenRay(position);
  for (const Ref<BodyPart>& part : characterAnimation->GetAllBelow<BodyPart>()) {
    RaycastHit3D found;
    // nearest is asked before hit.distance, because hit belongs to the caller and may still hold
    // the distance of an earlier try.
    if (!part->Hit(ray, found) || (nearest && found.distance >= hit.distance)) continue;
    hit = found;
    nearest = part;
  }
  const std::vector<Ref<BodyPart>>& near = ViewOf(Game::gameState).parts;
  // The view is asked about last, for the nearest part alone. An arm in front of the body hides
  // it: the answer is none, not the body behind.
  bool belongs = !inView || std::find(near.begin(), near.end(), nearest) != near.end();
  return belongs ? nearest : Ref<BodyPart>();
}

// A finger is wider than a point: places about it, farther and farther away.
static Vector2 Beside(Vector2 position, int place) {
  constexpr int kWays = 8;
  constexpr float kStep = 0.016f;  // of the screen's height
  const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(place) / kWays;
  // place / kWays is the ring: 0 to 7 lie 0.016 of the height away, 8 to 15 twice that, 16 to 23
  // three times. On 2000 pixels these are 32, 64 and 96.
  const float reach = kStep * static_cast<float>((1 + place / kWays) * Screen::Height());
  return position + Vector2(std::cos(angle), std::sin(angle)) * reach;
}

// Arms and legs are thin, and they move.
Ref<BodyPart> UserInteraction::PartNear(Vector2 position) const {
  RaycastHit3D hit;
  Ref<BodyPart> part = PartAt(position, false, hit);
  // Three rings of eight, nearest first, and just with the whole doll in view. Near a part the
  // point itself has to hit, so a tap beside it leads back.
  for (int place = 0; place < 24 && !part && !Game::IsZoomed(); ++place)
    part = PartAt(Beside(position, place), false, hit);
  return part;
}

bool UserInteraction::IsOnZoomedPart(Vector2 position) const {
  if (!Game::IsZoomed()) return false;
  RaycastHit3D hit;
  Ref<BodyPart> part = PartAt(position, true, hit);
  for (int place = 0; place < 16 && !part; ++place) part = PartAt(Beside(position, place), true, hit);
  return part.Alive();
}

IGestureTarget* UserInteraction::ItemAtPosition(Vector2 position) {
  RaycastHit3D hit;
  Ref<BodyPart> part = Game::IsZoomed() ? PartAt(position, true, hit) : nullptr;
  if (!part) return nullptr;
  // The current stamp is asked first, then the other. The one that is hit becomes current, so the
  // next TakeStamp flips to the other and leaves it lying.
  if (Game::menuState == MenuState::Stamps)
    for (size_t hand : {currentStamp_, 1 - currentStamp_})
      if (stamps_[hand].LiesOn(part.Get(), hit.uv)) {
        currentStamp_ = hand;
        return &stamps_[hand];
      }
  if (Game::menuState != MenuState::Faceparts) return nullptr;
  Ref<FaceStampPaint> top;
  for (const Ref<FaceStampPaint>& one : characterAnimation->GetAllBelow<FaceStampPaint>())
    if (one->IsHit(hit.point) && (!top || one->Order() > top->Order())) top = one;
  if (!top) return nullptr;
  // One hand serves all pieces and is aimed anew each time. It stays owned by faceHand_; the
  // caller just borrows the pointer.
  faceHand_->Aim(top);
  return faceHand_.get();
}

}  // namespace Facelet
