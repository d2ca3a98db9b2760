/*
 * Declares the hub that the strips' icons, the menu buttons and the painting tools share: the line
 * and stamp tools are built with a reference to it, and icons reach it through the pointer that
 * StripItem::Prepare stores. The three menu buttons all end in ChangeMenu. An icon under a finger
 * asks CanTake first, then hands its name and side to TakeStamp or TakeFacePart. A taken stamp's
 * icon stays hidden while IsStampInHand holds, so the hub and not the icon decides when it comes
 * back.
 */
#pragma once
// The doll's scene: which part of the doll is near, which tool lies below it, and what the buttons do.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "modules/Facelet/doll/StartCharacters.h"
#include "modules/Facelet/game/FadeIn.h"
#include "modules/Facelet/game/Game.h"
#include "modules/Facelet/gui/SlidingPanel.h"
#include "modules/Facelet/paint/FaceStampPaint.h"
#include "modules/Facelet/paint/LinePaint.h"
#include "modules/Facelet/paint/StampPaint.h"

namespace engine {
class CanvasGroup;
class Graphic;
}  // namespace engine

namespace Pictures {
class PhotoFrame;
}

namespace Facelet {

class AnimateBox;
class ChangeBackgroundPattern;
class CharacterAnimation;
class ColorPicker;
class ColorSelectWheelMain;
class FaceHand;
class InputManager;
class Loose;
class StripItem;

// From where a part is worked on.
struct View {
  engine::Vector3 camera;
  float tilt = 0;  // degrees
  std::vector<engine::Ref<BodyPart>> parts;
  void Fields(engine::FieldVisitor& f) { f("camera", camera), f("tilt", tilt), f("parts", parts); }
};

// How a child left a stamp: it is taken like this the next time.
struct StampShape {
  // Neither member has a default, so an entry made by a map's operator[] starts with size 0 and
  // angle 0. A stamp seen for the first time needs both written before it is shown.
  float size, angle;
};

class UserInteraction : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // --- Buttons
  void TappedOnPaintMenu() { ChangeMenu(MenuState::Paint); }
  void TappedOnStampMenu() { ChangeMenu(MenuState::Stamps); }
  void TappedOnFaceStampMenu() { ChangeMenu(MenuState::Faceparts); }
  void BackToEditCharacter();
  void SwitchBackgroundPattern();
  void TappedOnColorSelectWheel();
  void ClearCharacter();  // another doll
  void ButtonPhoto();
  void NavigateToProject();
  void BackToStartMenu();  // the box closes first

  // --- What fingers mean
  void Tap(engine::Vector2 position);
  IGestureTarget* ItemAtPosition(engine::Vector2 position);  // what lies on the part that is near
  bool IsOnZoomedPart(engine::Vector2 position) const;
  engine::Ref<BodyPart> PartAt(engine::Vector2 position, bool inView, engine::RaycastHit3D& hit) const;
  LinePaint& Paint() { return linePaint_; }
  // Dereferences the scene's reference without a test, as LoosePicture does too, so both have to
  // be set before a tool asks for them.
  CharacterAnimation& Doll() const { return *characterAnimation; }
  Loose& LoosePicture() const { return *loose; }

  // --- Strips
  void StripScrolls();
  void SelectColor(ColorPicker& swatch);
  // StripItem asks this before a long press and before a steep drag may take something. TakeStamp
  // returns nothing and so cannot refuse; the question has to come first.
  bool CanTake(int finger) const;
  // StampDrag passes its object's name, which HasTwoSides looks up as well, so icons must carry
  // names of the form "Stamp_3". flipX is the side the icon showed at that moment.
  void TakeStamp(const std::string& name, const engine::Ref<engine::Texture>& picture, bool flipX, int finger,
                 engine::Vector2 position);
  // False means that nothing was taken: the icon then stays in its strip unflipped, and a drag
  // that asked for it scrolls the strip instead.
  bool TakeFacePart(const std::string& name, bool flipX, int finger, engine::Vector2 position);
  // Asks the current stamp alone; the other one may still be busy without counting here. Hidden
  // StampDrag icons poll this on each frame and grow back once it is false.
  bool IsStampInHand() const { return stamps_[currentStamp_].IsBusy(); }
  bool CheckMaxFaceparts(const std::string& name) const;  // whether the face has enough of them
  void CheckMaxFaceparts();                               // for all icons
  StampShape& ShapeOf(const std::string& stamp);
  float UsualSize(const std::string& stamp) const;

  void PlayJump() const;
  void PlayTake2() const;
  void PlayPlaced() const;
  void PlayAwayDelayed();
  void WaitForFall();  // nothing else is taken meanwhile
  // There are two stamps, so 1 - currentStamp_ is the other one: with 1 current this disables
  // stamp 0.
  void DisablePreviousStamp() { stamps_[1 - currentStamp_].Disable(); }

 private:
  using Slide = SlidingPanel::Slide;
  // --- Views and menus
  const View& ViewOf(GameState state) const { return views.at(static_cast<size_t>(state)); }
  void ZoomTo(const BodyPart& part);
  void ZoomFullBody();
  void SwitchState(GameState gState, MenuState mState);
  void SwitchToMenuState(MenuState state);
  void SwitchToGameState(GameState state);
  void SaveWhatWasNear(GameState view) const;
  void ChangeMenu(MenuState menu);
  void ZoomStart();
  void ZoomComplete();
  engine::Vector3 CameraFor(const View& view) const;
  // A coroutine keeps a reference parameter as a reference, so the view must outlive the whole
  // movement. An entry got from ViewOf does, as long as views is not resized meanwhile.
  engine::Routine MoveCamera(const View& view);
  void SetCheckbox();
  // --- What slides when
  void TweenFromEditCharacterState();
  void TweenButtonsInOut(GameState from, GameState to);
  void TweenPaperInOut(MenuState menu);
  void TweenToEditCharacterState();
  void TweenEditCharacter(float delay, bool in);
  void HideAllButtons(bool hide);
  void DisableEditCharacterButtonColliders(bool hide);
  void EnableInput(float delay);
  void PlayDelayedAudio(const engine::Ref<engine::AudioClip>& clip, float delay);
  engine::Ref<SlidingPanel> PaperOf(MenuState menu) const;
  // Every state but ZoomedInHead gets the chest's buttons, EditCharacter included, so the answer
  // only means something for a view that is zoomed in.
  engine::Ref<SlidingPanel> ButtonsOf(GameState view) const {
    return view == GameState::ZoomedInHead ? panelZoomedInHead : panelZoomedInChest;
  }
  void Fade(const engine::Ref<engine::CanvasGroup>& button, bool shown);
  // The reference is taken by value so that the routine holds its own copy across the frames it
  // waits for.
  engine::Routine FadeButton(engine::Ref<engine::CanvasGroup> button, float alpha);
  // --- Tools
  void FillStrips();
  // ColorPicker::Arm divides a swatch's place among its siblings by 3, so the swatches must lie in
  // the order of the wheel's colours, three to an arm.
  void AddSwatches();
  void LoadDelayedPictures();
  engine::Routine LoadPictures(engine::Ref<SlidingPanel> paper);
  void SetStampColor(const engine::Color& color);
  void ShowColorWheel(bool show);
  void CenterSelectedColor();
  engine::Ref<BodyPart> PartNear(engine::Vector2 position) const;
  void Wipe();
  void Photograph(bool begins);
  engine::Routine Leave(float delay);

  engine::Ref<CharacterAnimation> characterAnimation;
  engine::Ref<InputManager> inputManager;
  engine::Ref<AnimateBox> animateBox;
  engine::Ref<ChangeBackgroundPattern> background;
  engine::Ref<Loose> loose;
  engine::Ref<Pictures::PhotoFrame> photoFrame;
  // ViewOf reads this with at(), which throws if a state has no entry, so the order and number
  // must follow GameState.
  std::vector<View> views;    // by GameState
  float tallCamera = -14.8f;  // farther away on tall screens
  engine::Ref<SlidingPanel> panelEditCharBottom, panelZoomedInHead, panelZoomedInChest, panelBackDrop,
      panelColorPicker, panelStamps, panelFaceStamps, panelColorWheel;
  engine::Ref<engine::CanvasGroup> newHomeButton, newBackButton;
  std::vector<engine::Ref<engine::SceneObject>>
      tabs;  // of each menu on both button panels: paint, stamps, face parts
  engine::Ref<ColorSelectWheelMain> wheel;
  engine::Ref<engine::Graphic> wheelButton;
  engine::Ref<FadeIn> whitePlane;
  engine::Ref<engine::AudioClip> toolsBGInClip, toolsBGOutClip, toolsButtonsInClip, toolsButtonsOutClip,
      toolsPapersInClip, toolsPapersOutClip, facepartTakeClip, facepartTake2Clip, facepartAwayClip,
      stampTakeClip, stickerJump, colorPickerButtonClip, charTapClip, placeClip, menuButtonClip, swipeClip;

  engine::Color colorModifier{-0.03f, -0.03f, -0.03f, 0};
  std::vector<engine::Color> colors;
  std::vector<engine::Ref<engine::Texture>> stamps;
  std::vector<std::string> wornStamps;  // as wide as the part: glasses, a belt
  engine::Ref<FacePieces> facePieces;
  std::vector<std::string> faceParts;  // as they follow each other in their strip
  std::vector<FacePlace> firstFace;
  engine::Ref<engine::SceneObject> stampItem, faceItem, swatch, paintStrip, stampStrip, faceStrip;

  GameState previousState_ = GameState::EditCharacter;
  MenuState previousMenu_ = MenuState::None;
  engine::Ref<BodyPart> selectedBodyPart_;
  // The tools receive this object while it is still being built, and the members declared below
  // them do not exist yet. Their constructors may keep the reference but must not use those
  // members through it.
  LinePaint linePaint_{*this};
  StampPaint stamps_[2] = {{*this, 0}, {*this, 1}};
  // Must stay 0 or 1: it indexes stamps_, and 1 - currentStamp_ would wrap round to a huge index
  // for anything larger.
  size_t currentStamp_ = 1;
  // FaceHand is only declared here, so code that creates or destroys a UserInteraction needs its
  // full definition for the unique_ptr to delete it.
  std::unique_ptr<FaceHand> faceHand_;
  // The view is part of the key, so one stamp can have one size and angle on the head and another
  // on the chest.
  std::map<std::pair<GameState, std::string>, StampShape> previousShapes_;
  engine::Color currentPaletteBColor_;
  engine::Ref<ColorPicker> selectedColorObj_;
  bool isLeaving_ = false;
};

}  // namespace Facelet
