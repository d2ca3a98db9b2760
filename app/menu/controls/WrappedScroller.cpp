/*
 * Wraps each content object in a ScrollerItem, lays the items out side by side under one scroll
 * root, and scrolls by moving that root alone. SetItems decides from the measured width whether
 * the row stands centred, stops at its ends or loops. From then on UpdateWrappedScroller steps the
 * items to their targets and lets drag, tether and damping shape one shared velocity, which moves
 * the root. The automatic scroll merely sets that same velocity. OnEnable has to come before
 * SetItems, since it provides the scroll root that Add uses.
 */
#include "app/menu/controls/WrappedScroller.h"

#include <algorithm>
#include <cmath>

#include "app/menu/controls/Attach.h"
#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;

namespace VornaletBundle {

void WrappedScroller::Fields(FieldVisitor& f) {
  f("m_PreferredWrappingState", m_PreferredWrappingState);
  f("m_ScrollRootLayer", m_ScrollRootLayer);
  f("m_ItemPrefab", m_ItemPrefab);
  f("m_ItemSpacing", m_ItemSpacing);
  f("m_SelectedItemScale", m_SelectedItemScale);
  f("m_IgnoreSelectedItemScale", m_IgnoreSelectedItemScale);
  f("m_Camera", m_Camera);
  f("m_NoWrapAreaScreenEdgeInset", m_NoWrapAreaScreenEdgeInset);
  f("m_DragTouchAreaObserver", m_DragTouchAreaObserver);
  f("m_DragResponse", m_DragResponse);
  f("m_DragDamping", m_DragDamping);
  f("m_NonDragDamping", m_NonDragDamping);
  f("m_NonLoopingScreenEdgeInset", m_NonLoopingScreenEdgeInset);
  f("m_NonLoopingScrollBufferSize", m_NonLoopingScrollBufferSize);
  f("m_TetherStrength", m_TetherStrength);
  f("m_TetherDamping", m_TetherDamping);
  f("m_ScrollingAnimationDelay", m_ScrollingAnimationDelay);
  f("m_ScrollingAnimationSpeedMultiplier", m_ScrollingAnimationSpeedMultiplier);
}

void WrappedScroller::OnEnable() {
  if (!m_Camera) m_Camera = Camera::Main();
  if (!m_ScrollRootLayer)
    m_ScrollRootLayer = FindOrCreateChild(Owner(), "ScrollRoot").GetOrAdd<MirelCore::Layer>();
  if (!m_DragTouchAreaObserver) m_DragTouchAreaObserver = GetBelow<MirelTouch::TouchAreaObserver>();
  // Without an observer the row can't be dragged, but its items and the automatic scroll still
  // work.
  if (!m_DragTouchAreaObserver) return;
  heard_.To(m_DragTouchAreaObserver->TouchDownDelegate, this, &WrappedScroller::OnDown);
  heard_.To(m_DragTouchAreaObserver->TouchUpDelegate, this, &WrappedScroller::OnUp);
  heard_.To(m_DragTouchAreaObserver->TouchCancelledDelegate, this, &WrappedScroller::OnUp);
}

void WrappedScroller::OnDisable() {
  heard_.End();
  m_Touch.reset();
  if (m_Scrolling == Scrolling::Waiting) m_Scrolling = Scrolling::No;  // the wait ends here, too
  Clear();
}

// --- Items

ScrollerItem& WrappedScroller::Add(SceneObject& content, SceneObject* original) {
  Ref<SceneObject> object = m_ItemPrefab ? Instantiate(m_ItemPrefab) : SceneObject::Create("ScrollerItem");
  object->SetName("ScrollerItem-" + content.Name());
  object->SetActive(true);
  Item item = object->GetOrAdd<ScrollerItem>();
  item->Attach(content);
  // Null for an original, whose OriginalContent() then falls back to its own content.
  item->SetOriginalContent(original);
  item->WasTapped.Add(this, &WrappedScroller::OnScrollerItemWasTapped);
  m_ScrollRootLayer->Add(item->Layer());
  m_ScrollerItems.push_back(item);
  return *item;
}

void WrappedScroller::Clear() {
  for (const Item& item : m_ScrollerItems)
    if (item) Destroy(&item->Owner());
  m_ScrollerItems.clear();
  m_OriginalCount = 0;
  m_CurrentWrappingState = WrappingState::Disabled;
}

void WrappedScroller::SetItems(const std::vector<Ref<SceneObject>>& contents) {
  Clear();
  for (const Ref<SceneObject>& content : contents) Add(*content, nullptr);
  m_OriginalCount = m_ScrollerItems.size();
  // TotalCurrentWidth reads actual positions, not targets, so the items must stand in place before
  // the row is measured.
  SnapToTargets();
  // With screen edges at -2 and 2 and an inset of 0.5 there are 3 units of room; a row of 3 or
  // less stays Disabled.
  float width = ScreenEdge(1) - ScreenEdge(0) - 2 * m_NoWrapAreaScreenEdgeInset;
  if (!m_Camera || TotalCurrentWidth() <= width) return;
  m_CurrentWrappingState = m_PreferredWrappingState;
  if (m_CurrentWrappingState == WrappingState::Looping) GenerateWrapClones();
  // One that goes round and is made again stays where it was.
  if (m_CurrentWrappingState == WrappingState::NonLooping || ScrollPosition() == 0)
    SetScrollPosition(LowerLimit());
  if (m_CurrentWrappingState == WrappingState::Looping) CheckLoopingBounds();
}

void WrappedScroller::GenerateWrapClones() {
  // The width after which the row repeats, with the gap that the last item lacks. It is measured
  // before the first copy is added, because copies would count too.
  float width = TotalCurrentWidth() + m_ItemSpacing;
  // A screen of 4 and a repeat of 3 give 2 + 2 = 4 groups of copies. CheckLoopingBounds keeps the
  // originals and the last group out of view, which leaves 3 groups, or 9 units: the screen plus
  // at least one whole jump.
  int groups = static_cast<int>(std::ceil((ScreenEdge(1) - ScreenEdge(0)) / width)) + 2;
  for (int group = 0; group < groups; ++group)
    for (size_t i = 0; i < m_OriginalCount; ++i) {
      Ref<SceneObject> original(m_ScrollerItems[i]->Content());
      Ref<SceneObject> copy = Instantiate(original);
      copy->SetName(original->Name());
      Add(*copy, original.Get());
    }
  SnapToTargets();
}

void WrappedScroller::Layout() {
  // The first item's left side comes to lie at 0. Two items of width 1 with a spacing of 0.1 get
  // their middles at 0.5 and 1.6.
  float edge = -m_ItemSpacing / 2;
  for (const Item& item : m_ScrollerItems) {
    float half =
        ((m_IgnoreSelectedItemScale ? item->DefaultSize() : item->CurrentSize()).x + m_ItemSpacing) / 2;
    item->SetTargetLocalPosition({edge + half, 0});
    edge += 2 * half;
  }
}

void WrappedScroller::SnapToTargets() {
  Layout();
  for (const Item& item : m_ScrollerItems) item->UpdateScrollerItem(false);
}

float WrappedScroller::TotalCurrentWidth() const {
  if (m_ScrollerItems.empty()) return 0;
  const ScrollerItem& last = *m_ScrollerItems.back();
  return last.LocalPosition().x + (m_IgnoreSelectedItemScale ? last.DefaultSize() : last.CurrentSize()).x / 2;
}

// --- Where things are

float WrappedScroller::ScreenEdge(float viewportX) const {
  // Without a camera the view is taken to reach from -1 to 1 in the row's own space.
  return m_Camera ? m_Camera->ViewportToWorld({viewportX, 0, 0}).x
                  : Owner().TransformPoint({2 * viewportX - 1, 0, 0}).x;
}
float WrappedScroller::Inset() const {
  return m_CurrentWrappingState == WrappingState::NonLooping ? m_NonLoopingScreenEdgeInset
                                                             : m_NoWrapAreaScreenEdgeInset;
}

// The root moves against the scroll position: at 3 it stands at x = -3, so a growing position
// brings in items from the right.
float WrappedScroller::ScrollPosition() const { return -m_ScrollRootLayer->Owner().LocalPosition().x; }
void WrappedScroller::SetScrollPosition(float position) {
  SceneObject& root = m_ScrollRootLayer->Owner();
  root.SetLocalPosition({-position, root.LocalPosition().y, root.LocalPosition().z});
}

float WrappedScroller::RootX(const MirelTouch::Touch& touch) const {
  Vector3 world = m_Camera->ScreenToWorld({touch.Position().x, touch.Position().y, 0});
  return m_ScrollRootLayer->Owner().InverseTransformPoint(world).x;
}

std::vector<ScrollerItem*> WrappedScroller::VisibleItems() const {
  std::vector<ScrollerItem*> visible;
  for (const Item& item : m_ScrollerItems)
    if (WorldX(*item) >= ScreenEdge(0) && WorldX(*item) < ScreenEdge(1)) visible.push_back(item.Get());
  return visible;
}

// Of two items equally near the middle, the earlier in the list wins.
ScrollerItem* WrappedScroller::OnScreen(const SceneObject* original) const {
  float middle = (ScreenEdge(0) + ScreenEdge(1)) / 2;
  ScrollerItem* nearest = nullptr;
  for (const Item& item : m_ScrollerItems)
    if (item->OriginalContent() == original &&
        (!nearest || std::fabs(WorldX(*item) - middle) < std::fabs(WorldX(*nearest) - middle)))
      nearest = item.Get();
  return nearest;
}

bool WrappedScroller::IsOffScreen(const SceneObject* original) const {
  // Content that no item shows gives false, not true.
  const ScrollerItem* item = OnScreen(original);
  return item && (WorldX(*item) >= ScreenEdge(1) || WorldX(*item) < ScreenEdge(0));
}

// --- Selection

void WrappedScroller::Select(SceneObject* content, bool animated) {
  // The content of a copy will do as well, since its item leads back to the original. Null, or
  // content outside an item, leaves the selection as it was.
  Ref<ScrollerItem> item = content ? content->GetAbove<ScrollerItem>(Inactive::kInclude) : nullptr;
  if (!item) return;
  m_SelectedContent = item->OriginalContent();
  RecalcAllTargetScales();
  if (ScrollerItem* seen = animated ? OnScreen(m_SelectedContent.Get()) : nullptr) seen->Bounce();
}

// An icon grows together with all its copies.
void WrappedScroller::RecalcAllTargetScales() {
  for (const Item& item : m_ScrollerItems) {
    float scale =
        m_SelectedContent && item->OriginalContent() == m_SelectedContent.Get() ? m_SelectedItemScale : 1;
    item->SetTargetLocalScale({scale, scale});
  }
}

void WrappedScroller::OnScrollerItemWasTapped(ScrollerItem* item) {
  m_SelectedContent = item->OriginalContent();
  RecalcAllTargetScales();
  item->Bounce();
  WasTapped(item->OriginalContent());
}

// --- Scrolling

void WrappedScroller::OnDown(MirelTouch::TouchArea&, MirelTouch::Touch& touch) {
  // Held weakly: once the touch object is gone, IsGrabbed() is false even if no up event arrived.
  m_Touch = touch.weak_from_this();
  // The finger takes over from the tether; ApplyScrollingLimits sets a new one after release if
  // the row is still beyond a limit.
  m_IsTethered = false;
  m_TouchScrollPosition = RootX(touch);
}

void WrappedScroller::UpdateWrappedScroller() {
  Layout();
  for (const Item& item : m_ScrollerItems) item->UpdateScrollerItem(true);
  if (m_CurrentWrappingState == WrappingState::Disabled) {
    // Puts the middle of the row at the world's origin: at a width of 6 the root goes to x = -3.
    SetScrollPosition(TotalCurrentWidth() / 2);
    return TryFireAnimationCompleted();
  }
  float seconds = Time::DeltaTime();
  if (m_Scrolling == Scrolling::Playing)
    m_ScrollingAnimationStartDelay = std::max(0.0f, m_ScrollingAnimationStartDelay - seconds);
  ApplyDragging();
  if (m_IsTethered) m_ScrollVelocity += (m_TetheredPosition - ScrollPosition()) * m_TetherStrength * seconds;
  // Damping counts per frame, not per second. With the default values a drag covers 0.3 * 0.8 =
  // 0.24 of the way to the finger in a frame, and a released row keeps 95% of its speed.
  m_ScrollVelocity *= Clamp01(1 - (m_IsTethered  ? m_TetherDamping
                                   : IsGrabbed() ? m_DragDamping
                                                 : m_NonDragDamping));
  // Comes after the tether's pull, so a tether set here starts to pull on the next frame.
  if (m_CurrentWrappingState == WrappingState::NonLooping) ApplyScrollingLimits();
  SetScrollPosition(ScrollPosition() + m_ScrollVelocity * seconds);
  if (m_CurrentWrappingState == WrappingState::Looping) CheckLoopingBounds();
  if (std::fabs(m_ScrollVelocity) >= 0.01f) return;
  m_ScrollVelocity = 0;
  // A tethered row is also slow where it turns round, so the distance must be small too before the
  // tether is let go.
  if (m_IsTethered && std::fabs(m_TetheredPosition - ScrollPosition()) < 0.01f) m_IsTethered = false;
  TryFireAnimationCompleted();
}

// The row follows the finger by a share of the way a frame; beyond its limits ever less.
void WrappedScroller::ApplyDragging() {
  if (m_Scrolling == Scrolling::Waiting || m_Scrolling == Scrolling::Playing) return;
  if (m_Scrolling == Scrolling::Asked) {
    m_Scrolling = Scrolling::Waiting;
    StartRoutine(WaitForScrollingAnimation());
  } else if (auto touch = m_Touch.lock(); touch && Time::DeltaTime() > 0) {
    float way = m_TouchScrollPosition - RootX(*touch);
    // The velocity is replaced, not added to, so a release flings the row at the speed of the last
    // drag step. Dividing by the frame time cancels the later multiplication by it.
    m_ScrollVelocity = way * DragResponse(way) / Time::DeltaTime();
  }
}

float WrappedScroller::DragResponse(float way) const {
  // Only the limit toward which the row is pulled counts, so dragging back inside has the full
  // response. With a buffer of 1, being 0.25 beyond turns a response of 0.3 into 0.225.
  float beyond = way < 0 ? LowerLimit() - ScrollPosition() : ScrollPosition() - UpperLimit();
  if (m_CurrentWrappingState == WrappingState::Looping || beyond <= 0) return m_DragResponse;
  float buffer = m_NonLoopingScrollBufferSize;
  return buffer > 0 ? Clamp01((buffer - beyond) / buffer) * m_DragResponse : 0;
}

void WrappedScroller::ApplyScrollingLimits() {
  if (IsGrabbed() || m_IsTethered) return;
  float position = ScrollPosition();
  // The lower limit doesn't catch the row while the automatic scroll plays; the upper one still
  // does.
  bool below = m_Scrolling != Scrolling::Playing && position < LowerLimit();
  if (!below && position <= UpperLimit()) return;
  m_IsTethered = true;
  m_TetheredPosition = below ? LowerLimit() : UpperLimit();
}

// Jumps by the width after which everything repeats, so the picture stays the same and the finger keeps its
// hold.
void WrappedScroller::CheckLoopingBounds() {
  size_t count = m_ScrollerItems.size();
  if (m_OriginalCount == 0 || count <= m_OriginalCount) return;
  float width = m_ScrollerItems[m_OriginalCount]->LocalPosition().x - m_ScrollerItems[0]->LocalPosition().x;
  auto jump = [&](float way) {
    SetScrollPosition(ScrollPosition() + way);
    // A still finger's RootX shifts by the same amount. Without this the next drag step would see
    // a whole width to catch up on.
    m_TouchScrollPosition += way;
  };
  auto edge = [&](const ScrollerItem& item, float side) {
    return m_ScrollRootLayer->Owner().TransformPoint(Vector3(item.TargetLocalPosition())).x +
           side * item.CurrentSize().x / 2;
  };
  // When the originals come into view on the left, the row goes on by one repeat; when the last
  // group does on the right, it goes back by one.
  if (ScreenEdge(0) < edge(*m_ScrollerItems[m_OriginalCount - 1], 1)) jump(width);
  if (ScreenEdge(1) > edge(*m_ScrollerItems[count - m_OriginalCount], -1)) jump(-width);
}

// --- The automatic scroll

void WrappedScroller::PlayScrollingAnimation(SceneObject* content, Action onCompleted) {
  m_ScrollingTarget = content;
  m_ScrollingAnimationCompletedAction = std::move(onCompleted);
  // During a wait or a running scroll, a new call only swaps target and callback, and the earlier
  // callback is dropped uncalled.
  if (m_Scrolling == Scrolling::No) m_Scrolling = Scrolling::Asked;
}

// Sets off like a fling, with a speed that ends where the icon stands in the middle of the screen.
Routine WrappedScroller::WaitForScrollingAnimation() {
  // A delay given by SetScrollAnimationDelayTime serves once; after that the configured one
  // applies again.
  float delay = std::exchange(m_ScrollingAnimationDelayTime, m_ScrollingAnimationDelay);
  co_await Seconds(delay);
  // Holds back the completion for this long even if the row rests sooner: a wait of 1.4 gives 1.65
  // seconds.
  m_ScrollingAnimationStartDelay = delay + 0.25f;
  m_Scrolling = Scrolling::Playing;
  // Looked up only after the wait, as the row may have coasted on meanwhile.
  const ScrollerItem* item = OnScreen(m_ScrollingTarget.Get());
  float way = item ? WorldX(*item) - (ScreenEdge(0) + ScreenEdge(1)) / 2 : 0;
  m_ScrollVelocity = way * m_ScrollingAnimationSpeedMultiplier;
}

void WrappedScroller::TryFireAnimationCompleted() {
  if (m_Scrolling != Scrolling::Playing || m_ScrollingAnimationStartDelay > 0) return;
  // State and action are cleared before the call, so the callback can itself ask for the next
  // scroll.
  m_Scrolling = Scrolling::No;
  std::exchange(m_ScrollingAnimationCompletedAction, {})();
}

}  // namespace VornaletBundle
