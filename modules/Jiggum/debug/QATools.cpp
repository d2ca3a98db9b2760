/*
 * Backs a test panel that stays out of sight until it is asked for by fingers or keys. Its tools
 * work on what the camera shows: they fill or empty the view, or let faked touches drop jellies
 * while the camera wanders through the world. The fills run as routines that pause now and then,
 * so the game goes on meanwhile. The rest are single switches for inventory, clusters, resources,
 * a test scene and the language.
 */
#include "modules/Jiggum/debug/QATools.h"

#include <algorithm>

#include "engine/content/Resources.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "framework/debug/overlay/DevUI.h"
#include "modules/Jiggum/Toy.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

// --- The panel

void DebugEnabler::OnCreate() {
  // Off from the start; the entry registered with DevUI next is what reports a switch to
  // OnSwitched.
  Owner().SetActive(false);
  auto shown = MirelDebug::DevUI::AddDebugOnGUI("Jiggum " + OwnerName(), this, {this, &DebugEnabler::Show},
                                                {}, true, true);
  // Registering may give nothing back, and then there is no switch to listen to.
  if (shown) shown->OnEnabledDidChange = {this, &DebugEnabler::OnSwitched};
}

void QAToolEnabler::ShowPanel(bool shows) {
  // Switches the children and not the owner, which has to stay active to keep watching for the
  // gesture.
  for (int i = 0; i < Owner().ChildCount(); ++i) Owner().Child(i).SetActive(shows);
}

void QAToolEnabler::OnFrame() {
  if (qaToolActive_) return;
  // Another number of fingers, even for one frame, sets the time back to 0, so the hold has to be
  // unbroken.
  fingersTouchingCurrentTime_ =
      Input::TouchCount() == FINGER_COUNT ? fingersTouchingCurrentTime_ + Time::DeltaTime() : 0;
  const bool isAsked =
      Input::KeyHeld(Key::kControl) && Input::KeyHeld(Key::kShift) && Input::KeyHeld(Key::kQ);
  // The three keys open it at once; fingers have to wait out FINGERS_TOUCHING_TIME.
  if (!isAsked && fingersTouchingCurrentTime_ < FINGERS_TOUCHING_TIME) return;
  qaToolActive_ = true;
  ShowPanel(true);
}

Vector2 QADraggable::PointAt(const PointerEvent& event) const {
  // From pixels to the canvas by way of a share of the screen: at pixel 250 of 1000, on a canvas
  // from -400 with a width of 800, x is -200. The clamp keeps a drag that leaves the screen at the
  // canvas edge.
  const Rect canvas = GetAbove<Canvas>()->Get<RectTransform>()->GetRect();
  const Vector2 share{event.position.x / static_cast<float>(Screen::Width()),
                      event.position.y / static_cast<float>(Screen::Height())};
  return {canvas.x + canvas.width * Clamp01(share.x), canvas.y + canvas.height * Clamp01(share.y)};
}
void QADraggable::OnPointerDown(PointerEvent& event) {
  Owner().SetSiblingIndex(Owner().Parent()->ChildCount() - 1);
  // Remembers where it was gripped, so it doesn't jump to the pointer with the first drag.
  pointerOffset_ = PointAt(event) - Owner().LocalPosition().XY();
}
void QADraggable::OnDrag(PointerEvent& event) {
  Owner().SetLocalPosition(Vector3(PointAt(event) - pointerOffset_));
}

// --- What is seen of the world

static Cell LowCorner() {
  const Rect view = GameCamera::Instance()->GetFrustum();
  return CellOf({view.x, view.y});
}
static Cell HighCorner() {
  const Rect view = GameCamera::Instance()->GetFrustum();
  return CellOf({view.XMax(), view.YMax()});
}

void QAFillTools::Fields(FieldVisitor& f) {
  f.Operation("OnFillAreaRandom", this, &QAFillTools::OnFillAreaRandom);
  f.Operation("OnFillAreaWithSelected", this, &QAFillTools::OnFillAreaWithSelected);
  f.Operation("OnClearArea", this, &QAFillTools::OnClearArea);
}

// One of these kinds in each cell, a few at a time.
Routine QAFillTools::FillWithJellies(std::vector<CompoundType> kinds) {
  // The corners are read once, so the area stays the same if the camera moves during the pauses.
  // The kinds come by value because the caller's list is gone before the routine ends.
  const Cell low = LowCorner(), high = HighCorner();
  int placed = 0;
  for (int y = low.y; y <= high.y; ++y)
    for (int x = low.x; x <= high.x; ++x) {
      // The upper end isn't included, so it is a valid index as long as there is at least one
      // kind.
      const size_t kind = static_cast<size_t>(Random::Range(0, static_cast<int>(kinds.size())));
      Jellies::Here().jellies.DropJellyAtPosition(Jelly(kinds[kind]), {x, y}, JellyAnimationFlag::NONE);
      if (++placed % MAX_PLACEMENTS_PER_UPDATE == 0) co_await Seconds(0.1f);
    }
}

Routine QAFillTools::FillWithObjects(const JObjectBlueprint& blueprint) {
  // The blueprint is held by reference across the pauses, so it has to live until the routine is
  // done.
  const Cell low = LowCorner(), high = HighCorner();
  int placed = 0;
  // Steps by the size of the object, so they stand edge to edge: with a width of 2, from 3 on to 5
  // and 7. A size of 0 would never get to the end.
  for (int y = low.y; y <= high.y; y += blueprint.Height())
    for (int x = low.x; x <= high.x; x += blueprint.Width()) {
      Jellies::Here().AddNewObjectAt(blueprint, {x, y});
      if (++placed % MAX_PLACEMENTS_PER_UPDATE == 0) co_await Seconds(0.1f);
    }
}

void QAFillTools::OnFillAreaRandom() {
  std::vector<CompoundType> kinds;
  // Leaves out the value 0 and the kinds that come from merging, which AddAllItemsToInventory
  // picks instead.
  for (const EnumName& type : NamesOf<JellyType>())
    if (type.value != 0 && !JellyHub::Get().IsJellyTypeMergeResult(static_cast<JellyType>(type.value)))
      kinds.emplace_back(static_cast<JellyType>(type.value));
  StartRoutine(FillWithJellies(kinds));
}

void QAFillTools::OnFillAreaWithSelected() {
  const GuiToolbar& toolbar = Jellies::Gui()->Toolbar();
  // Jelly and object are looked at separately, and with neither selected nothing starts.
  if (const CompoundType type = toolbar.GetSelectedCompoundType(); type != CompoundType())
    StartRoutine(FillWithJellies({type}));
  if (const JObjectBlueprint* blueprint = BlueprintForType(toolbar.GetSelectedObjectType()))
    StartRoutine(FillWithObjects(*blueprint));
}

void QAFillTools::OnClearArea() {
  const Rect view = GameCamera::Instance()->GetFrustum();
  Realm& here = Jellies::Here();
  // Objects that touch the view go as a whole, even where they reach beyond it; the jellies go
  // cell by cell.
  here.DeleteCollidingObjects(view);
  EachCellIn(view,
             [&](Cell cell) { here.jellies.RemoveJellyAtPosition(cell, JellyAnimationFlag::NONE, false); });
}

// --- The endless drop

void QASimulatedDrop::Fields(FieldVisitor& f) {
  f("XDropCurve", XDropCurve), f("YDropCurve", YDropCurve), f("JellyItems", JellyItems);
  f("MinTouchCount", MinTouchCount), f("MaxTouchCount", MaxTouchCount);
  f("MinDragDuration", MinDragDuration), f("MaxDragDuration", MaxDragDuration);
  f("MinTouchDelay", MinTouchDelay), f("MaxTouchDelay", MaxTouchDelay);
  f.Operation("ToggleDropping", this, &QASimulatedDrop::ToggleDropping);
}

// No real finger counts meanwhile, but for those on the panel.
void QASimulatedDrop::ToggleDropping() {
  isDropping_ = !isDropping_;
  // Starts from where the camera is now, so the view doesn't jump when dropping begins.
  worldPlacement_ = GameCamera::Instance()->Position();
  if (isDropping_)
    TouchInputSystem::system->EnterFakeTouchMode();
  else
    TouchInputSystem::system->ExitFakeTouchMode();
}

// Up and down through the world, column by column.
void QASimulatedDrop::MoveOn() {
  const Rect& world = CollisionSystem::kWorldBounds;
  const float half = GameCamera::Instance()->GetFrustum().height / 2,
              width = static_cast<float>(JellyItems.size());
  // A quarter of a cell up or down for each batch. Half a view before the upper or lower end it
  // steps aside instead, by as many cells as there are items, and turns round vertically: with 8
  // items the next column is 8 further.
  Vector2 step{0, moveYDirection_ * 0.25f};
  const float y = worldPlacement_.y + step.y;
  if (y <= world.y + half || y >= world.YMax() - half) {
    step = {moveXDirection_ * width, 0};
    moveYDirection_ = -moveYDirection_;
  }
  const float x = worldPlacement_.x + step.x;
  // If the step aside would leave the world, it goes the other way from then on.
  if (x <= world.x || x >= world.XMax()) {
    moveXDirection_ = -moveXDirection_;
    step = {moveXDirection_ * width, 0};
  }
  worldPlacement_ += step;
  GameCamera::Instance()->SetFollowPosition(worldPlacement_, {0, -1});
}

void QASimulatedDrop::OnFrame() {
  if (!isDropping_) return;
  // The camera and the next batch wait until the time set by the last one is over.
  if (timeLeftUntilPlacementComplete_ > 0) {
    timeLeftUntilPlacementComplete_ -= Time::DeltaTime();
    return;
  }
  MoveOn();
  timeLeftUntilPlacementComplete_ = 0;
  // A copy to take from, so that an item appears at most once in a batch and JellyItems stays
  // complete.
  std::vector<Ref<GuiItem>> left = JellyItems;
  // The maximum is raised by 1 because the upper end isn't included. With fewer items than
  // fingers, the number of items decides.
  const int count = std::min(Random::Range(MinTouchCount, MaxTouchCount + 1), static_cast<int>(left.size()));
  for (int i = 0; i < count; ++i) {
    const auto item = left.begin() + Random::Range(0, static_cast<int>(left.size()));
    // Spreads them around the middle: four of them get -2, -1, 0 and 1, each stretched by a random
    // 1 to 2.
    const Vector2 aside{(static_cast<float>(i) - static_cast<float>(count) / 2) * Random::Range(1.0f, 2.0f),
                        Random::Range(-0.5f, 0.5f)};
    const JellyDrag drag{*item,
                         worldPlacement_ + aside - GameCamera::Instance()->Position(),
                         Random::Range(MinDragDuration, MaxDragDuration),
                         Random::Range(MinTouchDelay, MaxTouchDelay),
                         XDropCurve,
                         YDropCurve};
    // Comes after the drag is built, because erasing makes the iterator invalid.
    left.erase(item);
    timeLeftUntilPlacementComplete_ = std::max(timeLeftUntilPlacementComplete_, drag.TotalDuration());
    TouchInputSystem::system->AddFakeTouch(drag.CreateFakeTouch());
  }
  // Waits for a quarter of the longest drag, so batches overlap: after one of 2 s the next comes
  // in 0.5 s.
  timeLeftUntilPlacementComplete_ *= 0.25f;
}

// --- The rest

void QAOtherTools::Fields(FieldVisitor& f) {
  f.Operation("AddAllItemsToInventory", this, &QAOtherTools::AddAllItemsToInventory);
  f.Operation("ToggleClusters", this, &QAOtherTools::ToggleClusters);
  f.Operation("CollectGarbage", this, &QAOtherTools::CollectGarbage);
  f.Operation("OpenTestScene", this, &QAOtherTools::OpenTestScene);
}
// A static switch, so it holds for all groups and not just those in view.
void QAOtherTools::ToggleClusters() { JellyGroupManager::LiftsClusters = !JellyGroupManager::LiftsClusters; }
void QAOtherTools::CollectGarbage() { Resources::ReleaseUnused(); }
// Runs on the root and not on this component, so the routine doesn't hang on an object that may go
// with the old scene.
void QAOtherTools::OpenTestScene() { Root::root->StartRoutine(GoToScene("debug/Test.scene")); }
void QAOtherTools::AddAllItemsToInventory() {
  // Of the jellies only those that come from merging are added, but of the objects all blueprints.
  for (const EnumName& type : NamesOf<JellyType>())
    if (JellyHub::Get().IsJellyTypeMergeResult(static_cast<JellyType>(type.value)))
      InventoryManager::AddFound(Item(static_cast<JellyType>(type.value)));
  for (const JObjectBlueprint& blueprint : JObjectHub::Get().GetAllBlueprints())
    InventoryManager::AddFound(Item(blueprint.Type));
}

struct Language {
  const char *code, *label;
};
// The first entry is also the answer while there is no Instance, so it has to stay in front. The
// others can be reordered or extended freely, as NextLanguage takes the length from the table.
static constexpr Language kLanguages[] = {{"", "System Default"},
                                          {"en", "English"},
                                          {"pt-PT", "Portuguese"},
                                          {"da", "Danish"},
                                          {"fi", "Finnish"},
                                          {"fr", "French"},
                                          {"de", "German"},
                                          {"id", "Indonesian"},
                                          {"it", "Italian"},
                                          {"ko", "Korean"},
                                          {"nb", "Norwegian"},
                                          {"ru", "Russian"},
                                          {"zh-Hans", "Chinese (simplified)"},
                                          {"es", "Spanish"},
                                          {"sv", "Swedish"},
                                          {"th", "Thai"},
                                          {"zh-Hant", "Chinese (traditional)"},
                                          {"tr", "Turkish"},
                                          {"pt-BR", "Brazilian Portuguese"},
                                          {"ja", "Japanese"},
                                          {"ar", "Arabic"},
                                          {"nl", "Dutch"}};

void QALocalisation::Fields(FieldVisitor& f) {
  f.Operation("NextLanguage", this, &QALocalisation::NextLanguage);
}
// Goes back to the first after the last: with 22 entries, 21 is followed by 0.
void QALocalisation::NextLanguage() { currentLanguage_ = (currentLanguage_ + 1) % std::size(kLanguages); }
std::string QALocalisation::CurrentLanguage() {
  // Static, so it can be asked before the tool exists or without it.
  return kLanguages[Instance ? Instance->currentLanguage_ : 0].code;
}
std::string QALocalisation::CurrentDisplayLanguage() {
  return kLanguages[Instance ? Instance->currentLanguage_ : 0].label;
}

}  // namespace Jiggum
