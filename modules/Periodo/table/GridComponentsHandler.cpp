/*
 * Builds the table of elements and answers taps on it. The picker follows one finger at a time,
 * finds the place under it with a ray and reports that place when the finger lifts without having
 * dragged. The handler then opens a station or makes the place the current one, which changes the
 * blob, puts the icons away and tells the places. ElementDisplay watches the current place and
 * follows it. OnCreate has to run before OnStart, since it loads what was found.
 */
#include "modules/Periodo/table/GridComponentsHandler.h"

#include <algorithm>
#include <map>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Periodo/Toy.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/elements/ElementList.h"
#include "modules/Periodo/game/Load.h"
#include "modules/Periodo/game/SceneSwitch.h"
#include "modules/Periodo/gui/BackButton.h"
#include "modules/Periodo/saves/EvolutionTracker.h"
#include "modules/Periodo/table/ElementPicture.h"

using namespace engine;
using Toolkit::RoradeVoriz;
using Toolkit::STTouchState;

namespace Periodo {

// --- Fingers

void GridComponentPicker::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &GridComponentPicker::OnTouch}, TouchPriority::GUI);
}
Vector3 GridComponentPicker::PointOf(Vector2 screen) const {
  return Camera::Main()->ScreenToWorld({screen.x, screen.y, 0});
}

// While one finger is held, others are passed over. clicked_ is set together with touch_ and both
// are empty after Release, so OnFrame may read touch_ whenever clicked_ is there.
void GridComponentPicker::OnTouch(const Toolkit::TouchList& touches) {
  if (touch_) {
    if (touch_->Ended()) return Release();
    touch_->Used = true;
    return;
  }
  touch_ = RoradeVoriz::FilterTouch(touches, STTouchState::Press);
  if (!touch_) return;
  touch_->Used = true;
  startPosition_ = touch_->Position;
  const RaycastHit3D hit = Physics3D::Raycast({PointOf(startPosition_), {0, 0, 1}});
  clicked_ = hit ? hit.collider->Get<GridComponent>() : Ref<GridComponent>();
  if (clicked_) clicked_->OnClicked();
}

void GridComponentPicker::Forget() {
  if (clicked_) clicked_->OnReleased();
  clicked_ = {};
}
// The listeners run while clicked_ is still set, and the place hears OnReleased after them. A drag
// has emptied clicked_ before, so then nothing is picked.
void GridComponentPicker::Release() {
  touch_->Used = false;
  touch_ = {};
  const Ref<GridComponent> picked = clicked_;
  if (picked) OnPickedComponent(picked);
  Forget();
}

void GridComponentPicker::OnFrame() {
  static constexpr float kMinDrag = 1;
  if (touch_ && touch_->Ended()) Release();
  // More than 1 unit in the world makes it a drag. touch_ is kept, so the same finger isn't taken
  // for a new press.
  if (clicked_ && Distance(PointOf(startPosition_), PointOf(touch_->Position)) > kMinDrag) Forget();
}

// --- The table

void GridComponentsHandler::Fields(FieldVisitor& f) {
  f("Cell", Cell), f("EvolutionIcons", EvolutionIcons), f("SecretIcons", SecretIcons);
  f("AtlasMaterial", AtlasMaterial), f("SleeperMaterial", SleeperMaterial),
      f("celebrationConfetti", celebrationConfetti);
}

// Columns 1 to 18 run from x = -51 to 51, which centres them on 0. Rows go down from y = 0: row 8
// lies at -42, row 9 at -48 - 2 = -50.
Vector2 GridComponentsHandler::PlaceOf(const BlobDescription& element) {
  static constexpr float kApart = 6, kGap = 2;  // the two rows below stand apart
  return {-51 + kApart * (element.Cell.x - 1),
          -kApart * (element.Cell.y - 1) - (element.Cell.y > 8 ? kGap : 0)};
}

// Number 74 has index 73 % 64 = 9, so column 1 and row 1, and its tile begins at (0.125, 0.125).
// The 64 has to agree with LoadAtlas, which chooses the picture.
Ref<Mesh> GridComponentsHandler::PictureOf(int atomicNumber) {
  static constexpr float kTile = 1 / 8.0f, kInset = kTile / 128;
  Ref<Mesh> picture = Mesh::Quad(5.2f, 5.2f);
  const int index = (atomicNumber - 1) % 64;
  const Vector2 at(static_cast<float>(index % 8) * kTile, static_cast<float>(index / 8) * kTile);
  // Each corner moves inwards by 1/128 of a tile, so that smoothing at the edge doesn't mix in the
  // neighbour's picture.
  for (Vector2& uv : picture->uv)
    uv = at + uv * kTile + Vector2(uv.x < 0.5f ? kInset : -kInset, uv.y < 0.5f ? kInset : -kInset);
  return picture;
}

Ref<Texture> GridComponentsHandler::LoadAtlas(int atomicNumber) {
  return Load<Texture>(atomicNumber > 64 ? "Atlases/Atlas4096_1.png" : "Atlases/Atlas4096_0.png");
}

// Both helpers are static, so this works without a handler in the scene.
void ElementPicture::OnCreate() {
  const int number = BlobDescription::Find(symbol)->AtomicNumber;
  Ref<MeshRenderer> picture = Get<MeshRenderer>();
  picture->SetSharedMesh(GridComponentsHandler::PictureOf(number));
  picture->OwnMaterial().SetMainTexture(GridComponentsHandler::LoadAtlas(number));
}

void GridComponentsHandler::OnCreate() {
  // Copies, so that the textures set here leave the original materials alone. 1 + 64 * i gives 1
  // and 65, the first number of each atlas.
  for (int i = 0; i < 2; ++i) {
    atlases_[i] = AtlasMaterial->Copy();
    sleepers_[i] = SleeperMaterial->Copy();
    for (const Ref<Material>& material : {atlases_[i], sleepers_[i]})
      material->SetMainTexture(LoadAtlas(1 + 64 * i));
  }
  EvolutionTracker::LoadData();
}

void GridComponentsHandler::OnStart() {
  Owner().GetOrAdd<GridComponentPicker>()->OnPickedComponent.Add(this,
                                                                 &GridComponentsHandler::OnPickedComponent);
  const std::vector<Ref<BlobDescription>>& all = ElementList::Instance()->All();
  Ref<EvolutionTracker> tracker = EvolutionTracker::Instance();
  std::map<std::pair<int, int>, bool> found;
  // This pass must end before the first Setup: a place needs to know its neighbours, and some come
  // later in the list. A cell without an element reads as false, so it counts as not found.
  for (const Ref<BlobDescription>& element : all)
    found[{RoundToInt(element->Cell.x), RoundToInt(element->Cell.y)}] =
        tracker->ElementHasBeenEvolved(element->AtomicNumber);
  for (const Ref<BlobDescription>& element : all) {
    const int x = RoundToInt(element->Cell.x), y = RoundToInt(element->Cell.y);
    Ref<GridComponent> place = Instantiate(Cell.Get(), &Owner())->Get<GridComponent>();
    place->Owner().SetLocalPosition(Vector3(PlaceOf(*element)));
    place->Setup(element, found[{x, y}],
                 {found[{x, y - 1}], found[{x, y + 1}], found[{x - 1, y}], found[{x + 1, y}]});
    gridComponents_.push_back(place);
    evolvedElementCount_ += found[{x, y}];
    const Bounds bounds = place->Get<Collider3D>()->GetBounds();
    // The first place replaces the empty box instead of widening it, or the box's own starting
    // point would count as part of the table.
    gridComponents_.size() == 1 ? tableBounds_ = bounds : (tableBounds_.Encapsulate(bounds), tableBounds_);
    if (element->AtomicNumber == BlobController::Instance()->MainDescription->AtomicNumber)
      currentGridComponent_ = place;
  }
  // Needs the full count from the loop above: with 4 found the icons open their stations, with 5
  // they don't.
  for (const Ref<EvolutionIcon>& icon : EvolutionIcons) icon->isClickable = evolvedElementCount_ < 5;
  if (celebrationConfetti) celebrationConfetti->SetActive(EvolvedAll());
  for (const char* sound : {"selectElement", "selectTool", "evoIconBurner", "evoIconMixer",
                            "evoIconOscillator", "evoIconSpinner", "evoIconFreezer"})
    AudioManager::PreLoad(sound);
  // This pick asks for no icons and no jump. The same place is picked again after 0.8 seconds as
  // if by a tap, unless the child was quicker. The blob stays as it is, because the place is
  // already the current one.
  PickGridComponent(currentGridComponent_, false, false);
  CallAfter(0.8f, Action(this, [this] {
              if (!playerHasPickedElement_) PickGridComponent(currentGridComponent_, true, false);
            }));
}

// The timer goes back to 0 after each jump, so there is at most one in a frame and about 20 in a
// second.
void GridComponentsHandler::OnFrame() {
  if (!EvolvedAll()) return;
  evolvedAllTimer_ += Time::DeltaTime();
  if (evolvedAllTimer_ < 0.05f) return;
  evolvedAllTimer_ = 0;
  gridComponents_[static_cast<size_t>(Random::Range(0, static_cast<int>(gridComponents_.size())))]->Jump();
}

void GridComponentsHandler::LeaveScene() {
  if (!celebrationConfetti || !celebrationConfetti->IsActive()) return;
  Ref<ParticleSystem> confetti = celebrationConfetti->Get<ParticleSystem>();
  // No new pieces come, and negative gravity carries those in the air upwards.
  confetti->emission.enabled = false;
  confetti->main.gravityModifier = -30;
}

// --- Picking

Ref<EvolutionIcon> GridComponentsHandler::IconOf(BlobEvoCondition condition) const {
  for (const Ref<EvolutionIcon>& icon : EvolutionIcons)
    if (icon->Condition == condition) return icon;
  return {};
}
Ref<EvolutionIcon> GridComponentsHandler::GetSecretIcon() {
  if (SecretIcons.empty()) return {};
  // Steps on before it reads: three icons come in the order 1, 2, 0, then 1 again.
  secretIconIndex_ = (secretIconIndex_ + 1) % SecretIcons.size();
  return SecretIcons[secretIconIndex_];
}

void GridComponentsHandler::OpenStation(const EvolutionIcon& icon) {
  // The condition's number is the index, so the names must keep the order of BlobEvoCondition.
  static const char* stations[] = {"Lab", "Burner", "Spinner", "Freezer", "Oscillator", "Mixer"};
  BackButton::Instance()->SetActive(false);
  SceneSwitch::Instance()->StartFaidOut(stations[static_cast<size_t>(icon.Condition)]);
}

// A place that is missing reacts through its icon; if it has none, the tap does nothing.
void GridComponentsHandler::OnPickedComponent(const Ref<GridComponent>& place) {
  const Ref<EvolutionIcon> icon = place->Icon();
  if (icon && !place->HasBeenEvolved()) {
    icon->Clicked();
    if (icon->isClickable) OpenStation(*icon);
  } else if (place->HasBeenEvolved()) {
    PickGridComponent(place, true, true);
  }
}

void GridComponentsHandler::PickGridComponent(const Ref<GridComponent>& place, bool pickedByPlayer,
                                              bool playSound) {
  if (!place) return;
  // Must be asked before currentGridComponent_ is replaced below. Picking the current place again
  // doesn't change the blob.
  if (currentGridComponent_ && !(currentGridComponent_ == place))
    BlobController::Instance()->ChangeBlobDescription(place->Element()->Name(), true);
  if (playSound) BlobFaceController::Instance()->SayMyName();
  if (pickedByPlayer) {
    place->Jump();
    playerHasPickedElement_ = true;
  }
  currentGridComponent_ = place;
  // The icons are put away before the places hear of the pick, so one that a place shows in answer
  // stays.
  for (const auto* icons : {&EvolutionIcons, &SecretIcons})
    for (const Ref<EvolutionIcon>& icon : *icons) icon->DeActivate();
  for (const Ref<GridComponent>& one : gridComponents_) one->OnGridComponentWasPicked(*place, pickedByPlayer);
}

void ElementDisplay::Fields(FieldVisitor& f) {
  f("Symbol", Symbol), f("Number", Number), f("Attributes", Attributes);
}
// Compares with the place shown last, so the models are rebuilt only when it changes.
void ElementDisplay::OnFrame() {
  const Ref<GridComponent> current = GridComponentsHandler::Instance()->CurrentGridComponent();
  if (!current || current == gridComponent_) return;
  gridComponent_ = current;
  Symbol->SetSymbolName(current->Element()->Name());
  Number->SetAtomicNumber(current->Element()->AtomicNumber);
  Attributes->SetElementDescription(*current->Element());
}

}  // namespace Periodo
