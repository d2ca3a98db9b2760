#pragma once
// The face maker's one scene: the doll in its box. A tap on a part of it brings that part near; paint, stamps
// and pieces of a face wait in strips below.
#include <map>
#include <string>
#include <vector>

#include "engine/render/Sprite.h"
#include "modules/Facelet/BodyPart.h"
#include "modules/Facelet/CharacterAnimation.h"
#include "modules/Facelet/ColorSelectWheel.h"
#include "modules/Facelet/MenuItem.h"
#include "modules/Facelet/StartCharacters.h"

namespace engine {
class Graphic;
class RawImage;
struct Touch;
}  // namespace engine

namespace Pictures {
class PhotoFrame;
class Popup;
}  // namespace Pictures

namespace Facelet {

// From where a part is worked on.
struct View {
  std::string name, pose;
  engine::Vector3 camera;
  float tilt = 0;  // of the camera, in degrees
  float stampSize = 0.5f;
  float farthestTurn = 180;  // of the doll, to either side
  std::vector<engine::Ref<BodyPart>> parts;
  void Fields(engine::FieldVisitor& f) {
    f("name", name), f("pose", pose), f("camera", camera), f("tilt", tilt), f("stampSize", stampSize),
        f("farthestTurn", farthestTurn), f("parts", parts);
  }
};

// What lines the box, and the colours that go with it.
struct BoxPattern {
  engine::Ref<engine::Sprite> picture;
  engine::Color dish, outside;
  void Fields(engine::FieldVisitor& f) { f("picture", picture), f("dish", dish), f("outside", outside); }
};

class UserInteraction : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // --- Buttons
  void TappedOnPaintMenu() { SwitchToMenu(0); }
  void TappedOnStampMenu() { SwitchToMenu(1); }
  void TappedOnFaceStampMenu() { SwitchToMenu(2); }
  void BackToEditCharacter() { SwitchToView(0); }
  void SwitchBackgroundPattern();
  void TappedOnColorSelectWheel() { wheel->IsOpen() ? wheel->Close() : wheel->Open(); }
  void ClearCharacter();  // a new doll
  void ButtonPhoto();
  void NavigateToProject();

  // --- Strips
  void Choose(MenuItem& item);
  void CloseColorWheel() { wheel->Close(); }
  bool TakeFrom(MenuItem& item, engine::Vector2 position);
  void Carry(engine::Vector2 position);
  void Drop();

 private:
  enum Menu { kPaints, kStamps, kFaceParts };
  enum class Finger { kNone, kUndecided, kPaints, kCarries, kSpins };
  const View& Now() const { return views[static_cast<size_t>(view_)]; }
  bool Zoomed() const { return view_ > 0; }
  void FillStrips();
  void AddItems(const engine::Ref<engine::SceneObject>& strip, MenuItem::Kind kind,
                const std::vector<engine::Ref<engine::Texture>>& pictures);
  void AddSwatches();
  void CenterSelectedColor();
  void SetStampColor(const engine::Color& color);
  void ShowColorWheel(bool show);
  void SwitchToView(int view);
  void SwitchToMenu(int menu);
  void Refresh();
  void Photograph(bool begins);
  void MoveCamera();
  void TellDoll();
  void ArrangeTabs();
  void GoBack();
  void CheckMaxFaceparts();
  bool IsFull(const engine::Texture& picture) const;
  engine::Routine OpenBox();
  engine::Routine NewDoll();
  engine::Routine MoveDoors(bool open);
  void ShowPattern(size_t pattern);
  engine::Routine RollDownPattern(size_t pattern);
  void Wipe();
  void GiveFirstFace();

  void FingerDown(const engine::Touch& touch);
  void FingerMoves(const engine::Touch& touch);
  void Tap(engine::Vector2 position);
  void PaintAt(engine::Vector2 position);
  bool PickUp(engine::Vector2 position);
  void Poke(engine::Vector2 position);
  engine::Ref<FacePart> FacePartAt(const engine::Vector3& point) const;
  void PinchAndTwist();
  engine::Ref<BodyPart> PartNear(engine::Vector2 position) const;
  engine::Ref<BodyPart> PartAt(engine::Vector2 position, bool inView, engine::RaycastHit3D& hit) const;
  engine::Routine FallAway();
  float UsualSize(const engine::Ref<engine::Texture>& stamp) const;
  void Float(engine::Vector2 position, const engine::Ref<engine::Texture>& picture);

  std::vector<View> views;  // the first shows the whole doll
  std::vector<engine::Color> colors;
  std::vector<engine::Ref<engine::Texture>> stamps, faceParts;
  std::vector<engine::Ref<engine::Texture>> wornStamps;  // as wide as the part: glasses, a belt
  std::vector<BoxPattern> patterns;
  std::vector<FacePlace> firstFace;
  engine::Ref<CharacterAnimation> doll;
  engine::Ref<engine::SceneObject> item, swatch, paintStrip, stampStrip, faceStrip, leftDoor, rightDoor, dish;
  engine::Ref<engine::SceneObject> backdrop, nextBackdrop;
  engine::Ref<engine::RawImage> floating;
  engine::Ref<engine::Material> facePartMaterial;
  engine::Ref<Pictures::PhotoFrame> photoFrame;
  engine::Ref<engine::SceneObject> photo;
  engine::Vector3 photoCamera;  // nearer: the doll fills the photo
  std::vector<engine::Ref<Pictures::Popup>> wholeButtons, zoomButtons, tabs, sheets;
  engine::Ref<ColorSelectWheelMain> wheel;
  engine::Ref<Pictures::Popup> wheelPanel;
  engine::Ref<engine::Graphic> wheelButton;
  std::vector<engine::Ref<engine::AudioClip>> sounds;  // take, place, away, tap, doors

  std::vector<engine::Ref<MenuItem>> items_;
  int view_ = 0, menu_ = kPaints;
  size_t pattern_ = 0;
  bool busy_ = true, patternRolls_ = false;
  engine::Color paint_, ink_;
  std::string editedBodyPart_;

  std::map<std::string, engine::Vector2>
      stampShapes_;  // size and angle that a stamp had last, by view and picture
  Print print_;      // in hand, or the last one: it can be picked up again
  engine::Ref<BodyPart> printedOn_;
  engine::Ref<FacePart> face_;  // in hand
  bool carriesPrint_ = false, isNew_ = false;

  Finger finger_ = Finger::kNone;
  int fingerNumber_ = -1;
  engine::Vector2 start_;
  engine::Ref<BodyPart> painted_, strokeOn_;  // a stroke stays on the part where it began
  float paintedAt_ = 0, gap_ = 0, direction_ = 0;
};

}  // namespace Facelet
