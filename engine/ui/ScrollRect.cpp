/*
 * Moves a content rectangle behind a view by changing its anchored position, on behalf of drags,
 * the wheel, scroll bars and code. Once a frame OnLateFrame lets it coast or spring back, measures
 * the finger's speed while dragging, and compares position, view and content with what it last
 * recorded to decide whether to update the bars and tell listeners. Dragging, the wheel and
 * coasting share Overshoot, whose result is added to a position to bring it back to its end.
 */
#include "engine/ui/ScrollRect.h"

#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "engine/ui/Slider.h"
#include "engine/ui/UiLayout.h"

namespace engine {

void ScrollRect::Fields(FieldVisitor& f) {
  f("m_Content", m_Content);
  f("m_Viewport", m_Viewport);
  f("m_Horizontal", m_Horizontal);
  f("m_Vertical", m_Vertical);
  f("m_MovementType", m_MovementType);
  f("m_Elasticity", m_Elasticity);
  f("m_Inertia", m_Inertia);
  f("m_DecelerationRate", m_DecelerationRate);
  f("m_ScrollSensitivity", m_ScrollSensitivity);
  f("m_HorizontalScrollbar", m_HorizontalScrollbar);
  f("m_VerticalScrollbar", m_VerticalScrollbar);
  f("m_OnValueChanged", OnValueChanged);
}

// Listens again, since OnDisable ended that but kept the bars. The setters take the reference by
// value, so they can be handed the very field they assign.
void ScrollRect::OnEnable() {
  SetHorizontalScrollbar(m_HorizontalScrollbar);
  SetVerticalScrollbar(m_VerticalScrollbar);
}

void ScrollRect::OnDisable() {
  dragging_ = false;
  velocity_ = {};
  horizontalHeard_.End();
  verticalHeard_.End();
}

void ScrollRect::SetHorizontalScrollbar(Ref<Scrollbar> bar) {
  horizontalHeard_.End();
  m_HorizontalScrollbar = std::move(bar);
  if (m_HorizontalScrollbar)
    horizontalHeard_.To(m_HorizontalScrollbar->OnValueChanged, this, &ScrollRect::OnHorizontalScrollbar);
}

void ScrollRect::SetVerticalScrollbar(Ref<Scrollbar> bar) {
  verticalHeard_.End();
  m_VerticalScrollbar = std::move(bar);
  if (m_VerticalScrollbar)
    verticalHeard_.To(m_VerticalScrollbar->OnValueChanged, this, &ScrollRect::OnVerticalScrollbar);
}

// --- Where the content is

RectTransform& ScrollRect::View() const { return m_Viewport ? *m_Viewport : GetRectTransform(); }

// Needs m_Content. Missing size is added around the pivot: content 60 wide in a view 100 wide
// lacks 40, so pivot 0 keeps its left edge and pivot 0.5 moves that edge 20 to the left.
Rect ScrollRect::ContentIn(const Rect& view) const {
  Rect content = m_Content->RectIn(View().Owner());
  Vector2 missing(std::max(0.0f, view.width - content.width), std::max(0.0f, view.height - content.height));
  Vector2 pivot = m_Content->Pivot();
  return {content.x - missing.x * pivot.x, content.y - missing.y * pivot.y, content.width + missing.x,
          content.height + missing.y};
}

// The sign points back: with the view at 0..100 and the content at 0..300, moved.x = 20 leaves a
// gap at the left and gives -20. Gaps up to 0.001 count as none, so rounding does not wake the
// spring.
Vector2 ScrollRect::Overshoot(Vector2 moved) const {
  if (m_MovementType == MovementType::kUnrestricted || !m_Content) return {};
  Rect view = View().GetRect(), content = ContentIn(view);
  auto back = [](float low, float high, float viewLow, float viewHigh) {
    float atEnd = viewHigh - high, atStart = viewLow - low;
    if (atStart < -0.001f) return atStart;  // a gap at the low end
    return atEnd > 0.001f ? atEnd : 0.0f;
  };
  Vector2 way;
  if (m_Horizontal) way.x = back(content.x + moved.x, content.XMax() + moved.x, view.x, view.XMax());
  if (m_Vertical) {
    // At rest, short content lies at the top: that end counts first.
    float top = view.YMax() - (content.YMax() + moved.y), bottom = view.y - (content.y + moved.y);
    way.y = top > 0.001f ? top : bottom < -0.001f ? bottom : 0;
  }
  return way;
}

void ScrollRect::MoveTo(Vector2 position) {
  Vector2 now = m_Content->AnchoredPosition();
  if (!m_Horizontal) position.x = now.x;
  if (!m_Vertical) position.y = now.y;
  m_Content->SetAnchoredPosition(position);
}

Vector2 ScrollRect::NormalizedPosition() const {
  if (!m_Content) return {0, 1};
  UiLayout::Run();
  Rect view = View().GetRect(), content = ContentIn(view);
  float hiddenX = content.width - view.width, hiddenY = content.height - view.height;
  // Content 300 wide at -50, in a view 100 wide at 0, hides 200, so x is 50 / 200 = 0.25. With
  // nothing hidden there is nothing to divide by, and the side it has slipped to picks 0 or 1.
  return {hiddenX > 0.01f ? (view.x - content.x) / hiddenX : (view.x > content.x + 0.01f ? 1.0f : 0.0f),
          hiddenY > 0.01f ? (view.y - content.y) / hiddenY : (view.y < content.y - 0.01f ? 0.0f : 1.0f)};
}

void ScrollRect::SetNormalized(Axis axis, float position) {
  if (!m_Content) return;
  UiLayout::Run();
  Rect view = View().GetRect(), content = ContentIn(view);
  Vector2 hidden = content.Size() - view.Size();
  Vector2 low(content.x, content.y), viewLow(view.x, view.y), place = m_Content->AnchoredPosition();
  // The reverse of NormalizedPosition: at 0.5 with 200 hidden, the low edge belongs 100 below the
  // view's.
  float way = viewLow[axis] - position * hidden[axis] - low[axis];
  if (std::fabs(way) <= 0.01f) return;
  place[axis] += way;
  // Not through MoveTo, which would hold an axis that is switched off.
  m_Content->SetAnchoredPosition(place);
  velocity_[axis] = 0;
}

// --- Fingers

void ScrollRect::OnInitializePotentialDrag(PointerEvent&) { velocity_ = {}; }

void ScrollRect::OnBeginDrag(PointerEvent& event) {
  if (!IsActiveAndEnabled() || !m_Content) return;
  if (!View().ScreenToLocal(event.position, event.PressCamera(), dragStart_)) return;
  contentStart_ = m_Content->AnchoredPosition();
  dragging_ = true;
}

// The further past an end, the less it follows.
static float Rubber(float way, float view) {
  // With way and view both 100 this gives (1 - 1 / 1.55) * 100, about 35. It nears the view's size
  // without reaching it.
  return view <= 0 ? 0 : (1 - 1 / (std::fabs(way) * 0.55f / view + 1)) * view * Sign(way);
}

void ScrollRect::OnDrag(PointerEvent& event) {
  Vector2 at;
  if (!dragging_ || !IsActiveAndEnabled() || !m_Content) return;
  if (!View().ScreenToLocal(event.position, event.PressCamera(), at)) return;
  // Reckoned from where the drag began, not from the last event, so that the rubber's shortening
  // does not add up.
  Vector2 position = contentStart_ + at - dragStart_;
  Vector2 way = Overshoot(position - m_Content->AnchoredPosition());
  // Puts the content right at its end. Elastic movement then lets it out again by a softened
  // distance: a finger 20 too far in a view 100 wide leaves it about 10 past the end.
  position += way;
  if (m_MovementType == MovementType::kElastic) {
    Vector2 view = View().GetRect().Size();
    if (way.x != 0) position.x -= Rubber(way.x, view.x);
    if (way.y != 0) position.y -= Rubber(way.y, view.y);
  }
  MoveTo(position);
}

void ScrollRect::OnEndDrag(PointerEvent&) { dragging_ = false; }

void ScrollRect::OnScroll(PointerEvent& event) {
  if (!IsActiveAndEnabled() || !m_Content) return;
  Vector2 steps = event.scrollDelta;
  steps.y = -steps.y;  // away from the user shows what is above
  if (!m_Horizontal && steps.y == 0) steps.y = steps.x;
  if (!m_Vertical && steps.x == 0) steps.x = steps.y;
  Vector2 position = m_Content->AnchoredPosition() + steps * m_ScrollSensitivity;
  if (m_MovementType == MovementType::kClamped)
    position += Overshoot(position - m_Content->AnchoredPosition());
  // Gives the next Coast three times the spring time; OnLateFrame clears it again in the same
  // pass.
  wheeled_ = true;
  MoveTo(position);
}

// --- Every frame

void ScrollRect::Coast(float seconds) {
  Vector2 way = Overshoot({}), position = m_Content->AnchoredPosition();
  for (int axis = 0; axis < 2; ++axis) {
    float& speed = velocity_[axis];
    if (m_MovementType == MovementType::kElastic && way[axis] != 0) {
      float time = wheeled_ ? m_Elasticity * 3 : m_Elasticity;
      // SmoothDamp reads and updates speed, so the speed of a flick carries on into the spring.
      position[axis] = SmoothDamp(position[axis], position[axis] + way[axis], speed, time,
                                  std::numeric_limits<float>::infinity(), seconds);
    } else if (m_Inertia) {
      // Raising to the elapsed time makes the slowing independent of the frame rate: at 0.135,
      // half a second leaves about 0.37.
      speed *= std::pow(m_DecelerationRate, seconds);
      position[axis] += speed * seconds;
    } else {
      speed = 0;
    }
    if (std::fabs(speed) < 1) speed = 0;
  }
  if (m_MovementType == MovementType::kClamped)
    position += Overshoot(position - m_Content->AnchoredPosition());
  MoveTo(position);
}

void ScrollRect::OnLateFrame() {
  if (!m_Content) return;
  UiLayout::Run();
  float seconds = Time::UnscaledDeltaTime();
  if (!dragging_ && seconds > 0 && (velocity_.SqrLength() > 0 || Overshoot({}).SqrLength() > 0))
    Coast(seconds);
  wheeled_ = false;
  Vector2 position = m_Content->AnchoredPosition();
  // Must come before lastPosition_ is overwritten. At 60 frames a second the newest speed counts
  // for about a sixth, which evens out jerks.
  if (dragging_ && m_Inertia && seconds > 0)
    velocity_ = Lerp(velocity_, (position - lastPosition_) / seconds, seconds * 10);

  Rect view = View().GetRect(), content = ContentIn(view);
  bool moved = position.x != lastPosition_.x || position.y != lastPosition_.y;
  if (!moved && view == lastView_ && content == lastContent_) return;
  // An empty last view means nothing was recorded yet: the bars are set, but listeners are not
  // told.
  bool first = lastView_ == Rect();
  // Recorded before the calls below, because ShowInScrollbars reads the rectangles and a listener
  // that moves the content is then noticed next frame.
  lastPosition_ = position;
  lastView_ = view;
  lastContent_ = content;
  ShowInScrollbars();
  if (!first) OnValueChanged(NormalizedPosition());
}

void ScrollRect::ShowInScrollbars() {
  Vector2 at = NormalizedPosition();
  auto show = [](Scrollbar& bar, float view, float content, float place) {
    bar.SetSize(content > 0 ? Clamp01(view / content) : 1);
    // Silent, because a told value would come back through SetNormalized, which could move the
    // content and stop its velocity.
    bar.SetValueSilently(place);
  };
  if (m_HorizontalScrollbar) show(*m_HorizontalScrollbar, lastView_.width, lastContent_.width, at.x);
  if (m_VerticalScrollbar) show(*m_VerticalScrollbar, lastView_.height, lastContent_.height, at.y);
}

}  // namespace engine
