/*
 * Runs the scene from one frame loop: OnFrame moves the camera, then turns touches into one
 * gesture at a time, held in finger_. A gesture paints, carries, spins or taps, and a tap can
 * change view_, from which the camera, the strips and the reachable parts follow. busy_ shuts
 * gestures out while the box or the photo plays. Refresh must follow a change of busy_, view_ or
 * menu_, or the buttons keep their old state. The last stamp stays loose in print_ and printedOn_
 * until its part is told to Fix it.
 */
#include "modules/Facelet/UserInteraction.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Preferences.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollRect.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "toolkit/pictures/PhotoFrame.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;
using Pictures::Popup;

namespace Facelet {

// The values index the sounds list, so both must keep the same order.
enum Sound : size_t { kTake, kPlace, kAway, kTap, kDoors };

void UserInteraction::Fields(FieldVisitor& f) {
  f("views", views), f("colors", colors), f("stamps", stamps), f("wornStamps", wornStamps),
      f("faceParts", faceParts), f("patterns", patterns), f("firstFace", firstFace);
  f("doll", doll), f("item", item), f("swatch", swatch), f("paintStrip", paintStrip);
  f("stampStrip", stampStrip), f("faceStrip", faceStrip), f("leftDoor", leftDoor), f("rightDoor", rightDoor),
      f("dish", dish);
  f("backdrop", backdrop), f("nextBackdrop", nextBackdrop), f("floating", floating),
      f("facePartMaterial", facePartMaterial), f("photoFrame", photoFrame), f("photo", photo),
      f("photoCamera", photoCamera);
  f("wholeButtons", wholeButtons), f("zoomButtons", zoomButtons), f("tabs", tabs), f("sheets", sheets),
      f("sounds", sounds);
  f("wheel", wheel), f("wheelPanel", wheelPanel), f("wheelButton", wheelButton);
  f.Operation("TappedOnPaintMenu", this, &UserInteraction::TappedOnPaintMenu);
  f.Operation("TappedOnStampMenu", this, &UserInteraction::TappedOnStampMenu);
  f.Operation("TappedOnFaceStampMenu", this, &UserInteraction::TappedOnFaceStampMenu);
  f.Operation("BackToEditCharacter", this, &UserInteraction::BackToEditCharacter);
  f.Operation("SwitchBackgroundPattern", this, &UserInteraction::SwitchBackgroundPattern);
  f.Operation("TappedOnColorSelectWheel", this, &UserInteraction::TappedOnColorSelectWheel);
  f.Operation("ClearCharacter", this, &UserInteraction::ClearCharacter);
  f.Operation("ButtonPhoto", this, &UserInteraction::ButtonPhoto);
  f.Operation("NavigateToProject", this, &UserInteraction::NavigateToProject);
}

static void Play(const std::vector<Ref<AudioClip>>& sounds, Sound sound) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  // Without an audio manager, or with a list too short, the sound is skipped and the game goes on.
  if (audio && sound < sounds.size()) audio->Play(sounds[sound]);
}

// The strips come first, because giving the first face ends in a walk over items_. busy_ starts as
// true, so this Refresh hides the buttons until OpenBox is through.
void UserInteraction::OnStart() {
  FillStrips();
  floating->Owner().SetActive(false);
  photoFrame->willTake.Add([this] { Photograph(true); });
  photoFrame->didClose.Add([this] { Photograph(false); });
  ShowPattern(static_cast<size_t>(Random::Range(0, static_cast<int>(patterns.size()))));
  Refresh();
  GiveFirstFace();
  StartRoutine(OpenBox());
}

void UserInteraction::GiveFirstFace() {
  // The face goes on the first part listed in the Head view, so that view needs at least one part.
  for (const View& view : views)
    if (view.name == "Head") GiveFace(*view.parts[0], firstFace, facePartMaterial);
  // The pieces just given count towards the limits, so the strip has to hear of them.
  CheckMaxFaceparts();
}

// --- Strips

void UserInteraction::AddItems(const Ref<SceneObject>& strip, MenuItem::Kind kind,
                               const std::vector<Ref<Texture>>& pictures) {
  for (const Ref<Texture>& picture : pictures) {
    items_.push_back(Instantiate(item, strip.Get())->Get<MenuItem>());
    items_.back()->Owner().SetName(picture->Name());
    items_.back()->Prepare(*this, kind, picture, kind == MenuItem::kStamp ? ink_ : Color::White());
  }
}
void UserInteraction::AddSwatches() {
  constexpr size_t kFirstChosen = 19;
  for (size_t i = 0; i < colors.size(); ++i) {
    items_.push_back(Instantiate(swatch, paintStrip.Get())->Get<MenuItem>());
    items_.back()->Owner().SetName("ColorPickerButton_" + std::to_string(i));
    items_.back()->Prepare(*this, MenuItem::kPaint, nullptr, colors[i]);
  }
  // Only swatches are in items_ so far, so item 19 is also colour 19. The swatches must therefore
  // be added before the other strips, and there must be at least 20 colours.
  Choose(*items_[kFirstChosen]);
}
void UserInteraction::FillStrips() {
  AddSwatches();
  AddItems(stampStrip, MenuItem::kStamp, stamps);
  AddItems(faceStrip, MenuItem::kFacePart, faceParts);
  constexpr int kFirstArm = 15;
  wheel->Fill(colors, kFirstArm);
  wheel->didSelect.Add([this](Color color) { SetStampColor(color); });
  // With three colours to an arm, arm 15 begins at 45 and this takes colour 46, so the list needs
  // at least 47. It comes after the stamps are made, because they were prepared before ink_ had
  // its colour and are recoloured here.
  SetStampColor(colors[kFirstArm * 3 + 1]);
}

// The doll's shade takes a little of a colour's light.
static Color OnSkin(const Color& color) {
  // A channel of 0.5 becomes 0.53, and one of 0.99 stops at 1. Alpha stays as it is.
  constexpr float kLighter = 0.03f;
  return {Clamp01(color.r + kLighter), Clamp01(color.g + kLighter), Clamp01(color.b + kLighter), color.a};
}

void UserInteraction::Choose(MenuItem& chosen) {
  MenuItem::Kind kind = chosen.GetKind();
  // A tap on a stamp or a piece of a face turns it over; these are used by dragging, so they are
  // never marked as chosen here.
  if (kind == MenuItem::kStamp || kind == MenuItem::kFacePart) return chosen.Flip();
  paint_ = OnSkin(chosen.GetColor());
  // One item of a kind is chosen at a time, so the others of that kind are cleared in the same
  // pass.
  for (const Ref<MenuItem>& one : items_)
    if (one->GetKind() == kind) one->SetChosen(one.Get() == &chosen);
  Play(sounds, kTap);
}

// The doll gets the lightened ink, the button and the strip the plain colour. A stamp already
// taken keeps its colour, since print_ has its own copy.
void UserInteraction::SetStampColor(const Color& color) {
  ink_ = OnSkin(color);
  wheelButton->SetColor(color);
  for (const Ref<MenuItem>& one : items_)
    if (one->GetKind() == MenuItem::kStamp) one->SetColor(color);
}

// Its button comes with the stamps. At first it opens by itself, so that it is found.
void UserInteraction::ShowColorWheel(bool show) {
  // Refresh calls this after many changes. Without this test each call in the stamp menu would
  // count as a visit and open the wheel again.
  if (show == wheelPanel->IsShowing()) return;
  wheelPanel->Show(show);
  if (!show) return wheel->Close();
  constexpr const char* kVisits = "facelet_stampMenuVisitCount";
  int visits = Preferences::GetInt(kVisits) + 1;
  // From a stored 0 the wheel opens at visits 1, 2 and 3. The fourth returns before storing, so
  // the count stays at 3.
  if (visits > 3) return;
  Preferences::SetInt(kVisits, visits);
  wheel->Open();
}

void UserInteraction::CenterSelectedColor() {
  auto chosen =
      std::find_if(items_.begin(), items_.end(), [](const Ref<MenuItem>& one) { return one->IsChosen(); });
  Ref<ScrollRect> strip = paintStrip->GetAbove<ScrollRect>(Inactive::kInclude);
  float room = RectTransform::Of(&strip->Owner())->Width(),
        width = RectTransform::Of(paintStrip.Get())->Width();
  // A strip no wider than its window can't scroll, and the division below would be by zero or
  // less.
  if (chosen == items_.end() || width <= room) return;
  // Puts the swatch in the middle of the window as far as the ends allow. With a window of 400, a
  // strip of 1000 and a swatch at 500, it is (500 - 200) / 600 = 0.5.
  strip->SetHorizontalNormalizedPosition(
      Clamp01((RectTransform::Of(&(*chosen)->Owner())->AnchoredPosition().x - room / 2) / (width - room)));
}

// --- Where the camera is, and what is on the screen

void UserInteraction::Refresh() {
  for (const Ref<Popup>& button : wholeButtons) button->Show(!busy_ && !Zoomed());
  for (const Ref<Popup>& button : zoomButtons) button->Show(!busy_ && Zoomed());
  for (int i = 0; i < static_cast<int>(tabs.size()); ++i) {
    bool works = !busy_ && Zoomed();
    // The face tab shows only while the head is near; the other tabs show in any near view.
    tabs[static_cast<size_t>(i)]->Show(works && (i != kFaceParts || Now().name == "Head"));
    sheets[static_cast<size_t>(i)]->Show(works && i == menu_);
  }
  ShowColorWheel(!busy_ && Zoomed() && menu_ == kStamps);
  CallAfter(
      0.03f, [this] { CenterSelectedColor(); }, "center");  // when it has been laid out
}

// Side by side, the chosen one a little higher.
void UserInteraction::ArrangeTabs() {
  float count = Now().name == "Head" ? 3 : 2;
  for (int i = 0; i < static_cast<int>(tabs.size()); ++i) {
    RectTransform& tab = *RectTransform::Of(&tabs[static_cast<size_t>(i)]->Owner());
    // Centres the row on zero: three tabs stand at -96, 0 and 96, two at -48 and 48. Away from the
    // head the third still gets a place, but Refresh hides it.
    Vector2 place{96 * (static_cast<float>(i) - (count - 1) / 2), i == menu_ ? 274.f : 254.f};
    tab.SetAnchoredPosition(Lerp(tab.AnchoredPosition(), place, 14 * Time::DeltaTime()));
  }
}

// Goes back one step at a time: out of the photo, then out of the near view, then out of the
// scene. OnFrame calls it even when busy_ is set, or an open photo couldn't be closed this way.
void UserInteraction::GoBack() {
  if (photoFrame->IsBusy())
    photoFrame->ClosePhoto();
  else if (Zoomed())
    SwitchToView(0);
  else
    NavigateToProject();
}

void UserInteraction::SwitchToMenu(int menu) {
  if (menu == menu_) return;
  menu_ = menu;
  Refresh();
}

void UserInteraction::SwitchToView(int view) {
  if (view == view_ || busy_) return;
  // A loose stamp is fixed before the view changes, because its size limits and its remembered
  // shape are looked up through Now().
  if (printedOn_) std::exchange(printedOn_, nullptr)->Fix();
  view_ = view;
  if (Now().name != "Head" && menu_ == kFaceParts) menu_ = kPaints;  // there is a face on the head only
  Play(sounds, kTap);
  doll->FaceCamera();
  doll->SetPose(Now().pose, Now().farthestTurn);
  // The part edited last is handed over once and then forgotten. Going straight from one near view
  // to another keeps it until the whole doll is back.
  if (!Zoomed()) doll->PlayReaction(std::exchange(editedBodyPart_, ""));
  Refresh();
}

// --- The box

void UserInteraction::ShowPattern(size_t pattern) {
  // The remainder lets callers pass a number beyond the end: with four patterns, 5 shows number 1.
  // The list must not be empty.
  pattern_ = pattern % patterns.size();
  const BoxPattern& shown = patterns[pattern_];
  backdrop->Get<SpriteRenderer>()->SetSprite(shown.picture);
  dish->Get<Renderer>()->OwnMaterial().SetMainColor(shown.dish);
  for (const Ref<SceneObject>& door : {leftDoor, rightDoor})
    door->Get<Renderer>()->OwnMaterial().SetMainColor(shown.outside);
}
void UserInteraction::SwitchBackgroundPattern() {
  // Rolling has its own flag, so the doll can still be handled meanwhile, but neither a second
  // roll nor a new doll can begin halfway.
  if (busy_ || patternRolls_) return;
  Play(sounds, kPlace);
  StartRoutine(RollDownPattern((pattern_ + 1) % patterns.size()));
}
Routine UserInteraction::RollDownPattern(size_t pattern) {
  patternRolls_ = true;
  nextBackdrop->Get<SpriteRenderer>()->SetSprite(patterns[pattern].picture);
  Vector3 place = nextBackdrop->LocalPosition();
  const Color before = patterns[pattern_].dish;
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.7f);
    // Falls fast and settles softly: 11 above its place at first, 2.75 at half time, 0 at the end.
    // Since t ends at exactly 1, the next roll finds it at the same place.
    nextBackdrop->SetLocalPosition(place + Vector3(0, 11 * (1 - t) * (1 - t), 0));
    // It is shown only after it has been moved up, or it could appear in its final place for a
    // moment.
    nextBackdrop->SetActive(true);
    dish->Get<Renderer>()->OwnMaterial().SetMainColor(Lerp(before, patterns[pattern].dish, 2 * t));
  }
  // The lasting backdrop takes the picture in the same frame in which the rolled one is hidden, so
  // no gap shows. The doors change colour only now.
  ShowPattern(pattern);
  nextBackdrop->SetActive(false);
  patternRolls_ = false;
}

Routine UserInteraction::MoveDoors(bool open) {
  Play(sounds, kDoors);
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.7f);
    // Slow at both ends. At t = 0.25 the eased value is about 0.16, so opening doors stand at 18
    // degrees and closing ones at 97.
    float eased = t * t * (3 - 2 * t), angle = 115 * (open ? eased : 1 - eased);
    leftDoor->SetLocalEulerAngles({0, angle, 0});
    rightDoor->SetLocalEulerAngles({0, -angle, 0});
  }
}

Routine UserInteraction::OpenBox() {
  doll->FaceCamera();
  co_await Seconds(0.4f);
  // The length it returns isn't waited for, so the doll greets while the doors are still opening.
  doll->PlayFrom("Greeting");
  co_await MoveDoors(true);
  co_await Seconds(1);
  busy_ = false;
  Refresh();
}

void UserInteraction::ClearCharacter() {
  if (busy_ || patternRolls_) return;
  // Stays set through the whole of NewDoll and is cleared at the end of OpenBox, so that routine
  // has to go on ending there.
  busy_ = true;
  Refresh();
  StartRoutine(NewDoll());
}
Routine UserInteraction::NewDoll() {
  float length = doll->PlayFrom("Farewell");
  // The doors start before the farewell is over. One of 3 seconds waits 2.1, and with 0.7 for the
  // doors the box is shut at 2.8.
  co_await Seconds(length * 0.7f);
  co_await MoveDoors(false);
  // The doll and the pattern change only behind shut doors.
  Wipe();
  // The step is at least one, to move on from the pattern shown, and ShowPattern wraps the sum.
  ShowPattern(pattern_ + static_cast<size_t>(Random::Range(1, static_cast<int>(patterns.size()))));
  co_await OpenBox();
}
void UserInteraction::Wipe() {
  // Let go without Fix, so that no later pinch or change of view works on a stamp of the old doll.
  // The remembered stamp shapes are kept.
  printedOn_ = nullptr;
  Undress(doll->Owner());
  CheckMaxFaceparts();
}

void UserInteraction::ButtonPhoto() {
  if (!busy_) photoFrame->Take();
}
// The photo is as large as the screen lets it be.
void UserInteraction::Photograph(bool begins) {
  constexpr float kShare = 0.95f, kMost = 1.7f;
  float room = RectTransform::Of(photo->Parent())->Width(), width = RectTransform::Of(photo.Get())->Width();
  // With room for 1000 and a photo 800 wide, the scale is 950 / 800, about 1.19. With room for
  // 2000 it would be 2.4 and is held at 1.7.
  photo->SetLocalScale(Vector3(1, 1, 1) * std::min(kMost, kShare * room / width));
  // Closing the photo clears busy_ whoever had set it, which is why ButtonPhoto starts one only
  // when nothing else is going on.
  busy_ = begins;
  doll->Freeze(begins);
  Refresh();
}
void UserInteraction::NavigateToProject() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}

// --- Something in hand

bool UserInteraction::IsFull(const Texture& picture) const {
  // The beginning of a picture's name decides its kind. The underscore in "Eye_" keeps eyebrows
  // out of the count of eyes. A name that fits none of these has no limit.
  static constexpr std::pair<const char*, int> kMost[] = {
      {"Eyebrow", 4}, {"Eye_", 4}, {"Nose", 2}, {"Mouth", 2}};
  for (const auto& [kind, most] : kMost) {
    if (!picture.Name().starts_with(kind)) continue;
    std::vector<Ref<FacePart>> face = doll->Face();
    return std::count_if(face.begin(), face.end(), [kind = kind](const Ref<FacePart>& part) {
             return part->OwnerName().starts_with(kind);
           }) >= most;
  }
  return false;
}
void UserInteraction::CheckMaxFaceparts() {
  for (const Ref<MenuItem>& one : items_)
    if (one->GetKind() == MenuItem::kFacePart) one->SetFull(IsFull(*one->Picture()));
}

// A worn stamp is 2.4 times as large: in a view with stampSize 0.5 it starts at 1.2, others at
// 0.5.
float UserInteraction::UsualSize(const Ref<Texture>& stamp) const {
  constexpr float kWorn = 2.4f;
  bool worn = std::find(wornStamps.begin(), wornStamps.end(), stamp) != wornStamps.end();
  return Now().stampSize * (worn ? kWorn : 1);
}

bool UserInteraction::TakeFrom(MenuItem& from, Vector2 position) {
  wheel->Close();
  bool stamp = from.GetKind() == MenuItem::kStamp;
  // False tells the caller that nothing is in hand: paints can't be carried, and a kind that is
  // full gives no more pieces.
  if (!stamp && (from.GetKind() != MenuItem::kFacePart || IsFull(*from.Picture()))) return false;
  if (stamp) {
    // The stamp before this one is fixed now, because print_ is about to be overwritten and could
    // no longer describe it.
    if (printedOn_) std::exchange(printedOn_, nullptr)->Fix();
    // try_emplace leaves an existing entry alone, so a stamp used before in this view comes back
    // with its last size (x) and angle (y). A new one gets its usual size and angle 0.
    Vector2 shape =
        stampShapes_.try_emplace(Now().name + from.Picture()->Name(), UsualSize(from.Picture()), 0.f)
            .first->second;
    print_ = {from.Picture(), {}, shape.x, shape.y, ink_, from.Flipped()};
    carriesPrint_ = true;
  } else {
    face_ = FacePart::Make(from.Picture(), facePartMaterial, from.Flipped());
    isNew_ = true;
  }
  // Has to follow the copies above, which read Flipped(). Here the shorter prefix takes in
  // eyebrows too; other pictures only turn back if they were flipped.
  if (from.Flipped() || from.Picture()->Name().starts_with("Eye")) from.Flip();  // the other eye comes next
  Play(sounds, kTake);
  Carry(position);
  return true;
}

// The finger doesn't cover it.
void UserInteraction::Carry(Vector2 position) {
  // On a screen 720 high this is about 50 pixels above the finger.
  position.y += 0.07f * static_cast<float>(Screen::Height());
  RaycastHit3D hit;
  Ref<BodyPart> part = PartAt(position, true, hit);
  // Close to the lower and upper edge of the part's surface a hit counts as a miss, and the
  // picture floats instead.
  if (part && (hit.uv.y < 0.05f || hit.uv.y > 0.96f)) part = nullptr;
  if (carriesPrint_) {
    // Without this the stamp would stay behind on the part it has just left.
    if (printedOn_ && printedOn_ != part) printedOn_->TakeOff();
    printedOn_ = part;
    print_.at = hit.uv;
    if (part) part->Show(print_);
    return Float(position, part ? nullptr : print_.picture);
  }
  if (!face_) return;
  constexpr int kOnTop = 1000;
  face_->SetOrder(kOnTop);
  bool placed = part && face_->Place(*part, Camera::Main()->ScreenRay(position));
  // Being active is also the sign that the piece has found a place: Drop reads it to decide
  // between keeping and discarding.
  face_->Owner().SetActive(placed);
  Float(position, placed ? nullptr : face_->Picture());
}

void UserInteraction::Float(Vector2 position, const Ref<Texture>& picture) {
  // A picture still falling from the last drop would otherwise go on moving the one now in hand.
  StopRoutine("fall");
  floating->Owner().SetActive(static_cast<bool>(picture));
  if (!picture) return;
  ShowWhole(*floating, picture);
  floating->SetColor(carriesPrint_ ? print_.color : Color::White());
  Vector2 local;
  if (RectTransform::Of(floating->Owner().Parent())->ScreenToLocal(position, nullptr, local))
    floating->Owner().SetLocalPosition(local);
}

// It hops, and drops out of sight.
Routine UserInteraction::FallAway() {
  constexpr float kHop = 0.15f, kFall = 0.4f;
  Vector3 from = floating->Owner().LocalPosition();
  for (float t = 0; t < kHop + kFall; co_await NextFrame()) {
    t += Time::DeltaTime();
    // The fall starts after the hop and gathers speed. At 0.35 seconds it is half done, and the
    // picture is at 16 - 125 = -109 from where it was let go.
    float fallen = std::max(0.f, t - kHop) / kFall;
    floating->Owner().SetLocalPosition(from +
                                       Vector3(0, 16 * std::min(1.f, t / kHop) - 500 * fallen * fallen, 0));
  }
  floating->Owner().SetActive(false);
}

void UserInteraction::Drop() {
  bool placed = carriesPrint_ ? static_cast<bool>(printedOn_) : face_ && face_->Owner().IsActive();
  Play(sounds, placed ? kPlace : kAway);
  if (placed) {
    editedBodyPart_ = carriesPrint_ ? printedOn_->OwnerName() : "Head";
    Float({}, nullptr);
  } else {
    StartRoutine(FallAway(), "fall");
  }
  // Only the carrying ends. print_ and printedOn_ stay, so the stamp can still be picked up,
  // pinched and turned.
  carriesPrint_ = false;
  Ref<FacePart> face = std::exchange(face_, nullptr);
  // An unplaced piece must be gone at once, since CheckMaxFaceparts counts the face at the end of
  // this call.
  if (face && !placed) DestroyNow(&face->Owner());
  if (face && placed) {
    // As last sibling the dropped piece is meant to be numbered last and so lie on top: three
    // pieces get 10, 11 and 12. This also replaces the high order it had in hand.
    face->Owner().SetAsLastSibling();
    int order = 10;
    for (const Ref<FacePart>& part : doll->Face()) part->SetOrder(order++);
    if (isNew_) doll->PlayFaceReaction(*face);
  }
  isNew_ = false;
  CheckMaxFaceparts();
}

// --- Fingers on the doll

Ref<BodyPart> UserInteraction::PartAt(Vector2 position, bool inView, RaycastHit3D& hit) const {
  Ref<BodyPart> nearest;
  Ray ray = Camera::Main()->ScreenRay(position);
  for (const Ref<BodyPart>& part : doll->GetAllBelow<BodyPart>()) {
    RaycastHit3D found;
    // hit holds the nearest find so far, so a part farther away is passed over.
    if (!part->Hit(ray, found) || (nearest && found.distance >= hit.distance)) continue;
    hit = found;
    nearest = part;
  }
  // The view is checked only after the nearest of all parts is known. An arm in front therefore
  // blocks the body behind it, even when only the body belongs to the view. hit may be filled
  // although nothing is returned.
  bool belongs = !inView || std::find(Now().parts.begin(), Now().parts.end(), nearest) != Now().parts.end();
  return belongs ? nearest : Ref<BodyPart>();
}

void UserInteraction::MoveCamera() {
  // At 60 frames a second this is a tenth of the remaining way per frame, so the camera starts
  // fast and arrives softly.
  float share = 6 * Time::DeltaTime();
  SceneObject& camera = Camera::Main()->Owner();
  camera.SetPosition(Lerp(camera.Position(), photoFrame->IsBusy() ? photoCamera : Now().camera, share));
  camera.SetLocalRotation(Slerp(camera.LocalRotation(), Quaternion::Euler(Now().tilt, 0, 0), share));
}

// It looks at the finger, and doesn't move what is painted.
void UserInteraction::TellDoll() {
  const std::vector<Touch>& touches = Input::Touches();
  doll->Watch(touches.empty() || finger_ == Finger::kSpins ? nullptr : &touches[0].position);
  // With paint the doll holds still all the time; with stamps and face pieces only while a finger
  // is down.
  doll->HoldStill(Zoomed() && (menu_ == kPaints || !touches.empty()));
}

void UserInteraction::OnFrame() {
  MoveCamera();
  ArrangeTabs();
  TellDoll();
  if (Input::KeyWentDown(Key::kEscape)) GoBack();
  if (busy_) {
    finger_ = Finger::kNone;
    return;
  }
  for (const Touch& touch : Input::Touches()) {
    // The first finger owns the gesture until it is lifted. Others that land meanwhile are passed
    // over here and matter only to PinchAndTwist.
    if (touch.phase == TouchPhase::kBegan && finger_ == Finger::kNone) FingerDown(touch);
    if (touch.finger != fingerNumber_ || finger_ == Finger::kNone) continue;
    if (touch.phase == TouchPhase::kMoved) FingerMoves(touch);
    if (touch.phase != TouchPhase::kEnded && touch.phase != TouchPhase::kCancelled) continue;
    // A finger that is lifted undecided never went far enough for a drag, so it was a tap.
    if (finger_ == Finger::kUndecided) Tap(touch.position);
    if (finger_ == Finger::kCarries) Drop();
    finger_ = Finger::kNone;
    if (busy_) return;
  }
  PinchAndTwist();
}

void UserInteraction::FingerDown(const Touch& touch) {
  Ref<EventSystem> events = engine::World::FindFirst<EventSystem>();
  // finger_ stays at kNone, so the rest of this touch is left to the button or strip under it.
  if (events && events->IsPointerOverObject(touch.finger)) return;
  wheel->Close();  // it hides half of the doll
  finger_ = Finger::kUndecided;
  fingerNumber_ = touch.finger;
  start_ = touch.position;
  painted_ = strokeOn_ = nullptr;
}

void UserInteraction::FingerMoves(const Touch& touch) {
  // Distances are measured on a screen 720 high. At 1440 a unit is 2 pixels, and a drag begins
  // after 16.
  float unit = static_cast<float>(Screen::Height()) / 720;
  Vector2 way = touch.position - start_;
  if (finger_ == Finger::kUndecided && way.Length() > 8 * unit) {
    // A way of 10 across and 9 up is steep, because 9 > 8.4; 10 across and 8 up is not.
    bool steep = std::abs(way.y) > std::abs(way.x) * 0.84f;  // 50 degrees to either side of upright
    if (Zoomed() && menu_ == kPaints && steep)
      finger_ = Finger::kPaints;  // also when it begins beside the part
    else
      finger_ = Zoomed() && PickUp(start_) ? Finger::kCarries : Finger::kSpins;
  }
  // These are separate tests so that the move which settled the gesture also acts on it.
  if (finger_ == Finger::kPaints) PaintAt(touch.position);
  if (finger_ == Finger::kCarries) Carry(touch.position);
  if (finger_ == Finger::kSpins) doll->Spin(-0.5f * touch.delta.x / unit);
}

void UserInteraction::PaintAt(Vector2 position) {
  RaycastHit3D hit;
  Ref<BodyPart> part = PartAt(position, true, hit);
  if (part && !strokeOn_) {
    strokeOn_ = part;
    doll->FeelBrush();
  }
  // Other parts that the finger crosses are left unpainted until a new touch begins.
  if (part != strokeOn_) part = nullptr;
  if (part) {
    // Joins this height to the last one, so a quick finger leaves no gaps: from 0.40 to 0.46, for
    // example. After a miss painted_ is null and only the present height is given, so what was
    // skipped isn't filled in.
    part->Paint(part == painted_ ? paintedAt_ : hit.uv.y, hit.uv.y, paint_);
    editedBodyPart_ = part->OwnerName();
  }
  painted_ = part;
  paintedAt_ = hit.uv.y;
}

// Arms and legs are thin, and they move.
Ref<BodyPart> UserInteraction::PartNear(Vector2 position) const {
  RaycastHit3D hit;
  Ref<BodyPart> part = PartAt(position, false, hit);
  constexpr int kWays = 8, kRounds = 3;
  // If the point itself misses the whole doll, looks in eight directions on three widening rings,
  // at about 12, 23 and 35 pixels on a screen 720 high. The first hit ends the search, so inner
  // rings win. In a near view only the exact point counts.
  for (int i = 0; i < kWays * kRounds && !part && !Zoomed(); ++i) {
    float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kWays;
    float reach = 0.016f * static_cast<float>((1 + i / kWays) * Screen::Height());
    part = PartAt(position + Vector2(std::cos(angle), std::sin(angle)) * reach, false, hit);
  }
  return part;
}

void UserInteraction::Tap(Vector2 position) {
  Ref<BodyPart> part = PartNear(position);
  // A tap beside the doll leads back to the whole view, and does nothing if that is already shown.
  if (!part) return SwitchToView(0);
  // View 0 is the whole doll and brings nothing nearer, so the search starts at 1.
  for (size_t i = 1; i < views.size(); ++i) {
    if (std::find(views[i].parts.begin(), views[i].parts.end(), part) == views[i].parts.end()) continue;
    if (static_cast<int>(i) != view_) return SwitchToView(static_cast<int>(i));
    menu_ == kPaints ? PaintAt(position) : Poke(position);
  }
}

Ref<FacePart> UserInteraction::FacePartAt(const Vector3& point) const {
  Ref<FacePart> nearest;
  float least = 0.55f;  // in its own size
  for (const Ref<FacePart>& one : doll->Face()) {
    // Measured in the piece's own size, so large pieces are reached from farther off: at a
    // distance of 1, size 2 gives 0.5 and counts, size 1 doesn't.
    float distance = (one->Owner().Position() - point).Length() / one->Size();
    if (distance < least) {
      least = distance;
      nearest = one;
    }
  }
  return nearest;
}
void UserInteraction::Poke(Vector2 position) {
  RaycastHit3D hit;
  // Where there is no piece of the face under the finger, the doll is told of the poke with null.
  if (PartAt(position, true, hit)) doll->FeelPoke(FacePartAt(hit.point).Get());
}

// The last stamp, or a piece of the face.
bool UserInteraction::PickUp(Vector2 position) {
  RaycastHit3D hit;
  Ref<BodyPart> part = PartAt(position, true, hit);
  if (!part) return false;
  // Only the loose stamp can be lifted; earlier ones are already fixed. The finger must have
  // landed close to its middle, or the drag spins the doll.
  if (menu_ == kStamps && part == printedOn_) {
    Vector2 way = hit.uv - print_.at;
    carriesPrint_ = std::abs(way.x) < 0.1f && std::abs(way.y) < 0.12f;
    if (carriesPrint_) Play(sounds, kTake);
    return carriesPrint_;
  }
  if (menu_ != kFaceParts) return false;
  face_ = FacePartAt(hit.point);
  if (face_) Play(sounds, kTake);
  return static_cast<bool>(face_);
}

// Two fingers make the last stamp larger and turn it.
void UserInteraction::PinchAndTwist() {
  const std::vector<Touch>& touches = Input::Touches();
  if (touches.size() != 2 || !printedOn_ || menu_ != kStamps) {
    // Forgetting the gap makes the next pair of fingers start afresh, so the stamp doesn't jump by
    // the difference between two pinches.
    gap_ = 0;
    return;
  }
  Vector2 way = touches[1].position - touches[0].position;
  float gap = way.Length(), direction = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>;
  if (gap_ > 0 && gap > 0) {
    // When the gap grows from 100 to 120, a size of 0.5 becomes 0.6. With a usual size of 0.5 it
    // stays between 0.225 and 0.8.
    print_.size = std::clamp(print_.size * gap / gap_, UsualSize(print_.picture) * 0.45f,
                             UsualSize(print_.picture) * 1.6f);
    // Passing from 179 to -179 degrees adds -358, which on a circle is the same as the 2 degrees
    // turned.
    print_.angle += direction - direction_;
    printedOn_->Show(print_);
    stampShapes_[Now().name + print_.picture->Name()] = {print_.size, print_.angle};
  }
  gap_ = gap;
  direction_ = direction;
}

}  // namespace Facelet
