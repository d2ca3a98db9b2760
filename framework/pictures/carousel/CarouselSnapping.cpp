// How a carousel comes to rest, and moves on by itself.
#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/core/Time.h"
#include "framework/pictures/carousel/Carousel.h"

using namespace engine;

namespace MirelUICarousel {

// To the nearest place on the side that the cards come from, so that even a short drag moves on to the next
// card. Where none is left on that side, to the nearest of all.
float CarouselBase::WayToSnappingPoint(SnappingDirectionType direction) const {
  SnappingPointResolverType type = m_CarouselSettings->SnappingPointResolver;
  Span view = ViewSpan();
  float rest = view.Middle();
  std::vector<float> places;
  if (type == SnappingPointResolverType::StartingEdgeCard) {
    const CarouselSettings& s = *m_CarouselSettings;
    // The first card lies behind the front spacer and one spacing, so cards rest there and not at
    // the very edge: a space of 20 and a spacing of 10 give 30.
    rest = view.start + (!s.ShouldLoop && s.ExtraFrontSpace > 0 ? s.ExtraFrontSpace + s.CardSpacing : 0);
    for (const Ref<CarouselCard>& card : m_CarouselCardsInstances)
      if (card && card->Owner().IsActive()) places.push_back(SpanOf(card->CarouselCardRectTransform()).start);
  } else {
    std::vector<RectTransform*> children = ActiveChildren();
    // A single child has no neighbour, so its own middle serves instead.
    bool between = type == SnappingPointResolverType::CenterBetweenCards && children.size() > 1;
    for (size_t i = between ? 1 : 0; i < children.size(); ++i) {
      float middle = SpanOf(*children[i]).Middle();
      // Neighbours in the list may have an inactive child between them. Their sibling indices then
      // differ by more than one, and they give no place.
      if (!between)
        places.push_back(middle);
      else if (children[i - 1]->Owner().SiblingIndex() + 1 == children[i]->Owner().SiblingIndex())
        places.push_back((SpanOf(*children[i - 1]).Middle() + middle) / 2);
    }
  }

  // The sign is that of the content's move: to go forward the content moves back, against the
  // reading direction.
  float way = direction == SnappingDirectionType::Forward    ? -1
              : direction == SnappingDirectionType::Backward ? 1
                                                             : Along(m_ScrollDelta);
  if (way == 0 && type == SnappingPointResolverType::StartingEdgeCard) return 0;
  // With no direction known, a column looks forward and a row backward.
  bool isForward = way < 0 || (way == 0 && Direction() == kVertical);
  auto nearest = [&](auto qualifies) {
    float best = std::numeric_limits<float>::max();
    for (float place : places)
      if (qualifies(place) && std::fabs(rest - place) < std::fabs(best)) best = rest - place;
    return best;
  };
  // Strictly beyond the resting place, so a card already there doesn't count and the next one is
  // taken. With places at 50, 150 and 250 and rest at 150, going forward picks 250 and returns
  // -100.
  float next = nearest([&](float place) { return isForward ? place > rest : place < rest; });
  if (next == std::numeric_limits<float>::max()) next = nearest([](float) { return true; });
  // No places at all, so nothing has to move.
  return next == std::numeric_limits<float>::max() ? 0 : next;
}

void CarouselBase::StopSnapping() {
  m_SnappingRoutine.Stop();
  // The stopped routine can't clear this itself any more.
  m_IsSnapping = false;
}

void CarouselBase::RunSnapping(bool animated, SnappingDirectionType direction, bool isAutoScroll) {
  if (!IsActiveAndEnabled()) return;
  StopSnapping();
  m_SnappingRoutine = StartRoutine(RunSnappingLogic(animated, direction, isAutoScroll));
}

Routine CarouselBase::RunSnappingLogic(bool animated, SnappingDirectionType direction, bool isAutoScroll) {
  if (!m_CarouselSettings || !Content()) co_return;
  const CarouselSettings& settings = *m_CarouselSettings;
  while (std::fabs(Along(Velocity())) > std::max(0.0f, settings.VelocityThreshold)) co_await NextFrame();
  // Set only after the wait, so the ends still hold the content while it rolls out.
  m_IsSnapping = true;
  float way = WayBack();
  // A damping of 1 would take away all speed in every frame, and the spring would never move the
  // content.
  if (way != 0 && settings.UseBounceEffect && settings.BounceStrength > 0 && settings.BounceDamping < 1) {
    co_await SnapBounceContent(way);
  } else {
    // Content beyond an end goes back to that end first of all; only from within is a card looked
    // for.
    if (way == 0) way = WayToSnappingPoint(direction);
    // Keeps the goal within the ends. When way came from WayBack already, this adds nothing.
    way += WayBack(way);
    co_await SnapContent(animated, way, isAutoScroll);
  }
  m_IsSnapping = false;
}

Routine CarouselBase::SnapContent(bool animated, float way, bool isAutoScroll) {
  const CarouselSettings& settings = *m_CarouselSettings;
  // Read before StopMovement, so that the snap goes on from the speed the content had.
  float speed = Along(Velocity()), fastest = std::fabs(speed);
  double start = Time::UnscaledNow();
  StopMovement();
  while (animated && std::fabs(way) > settings.SnappingDistanceThreshold) {
    float smoothTime = isAutoScroll ? settings.AutoScrollTransitionTime : settings.SnappingSmoothTime;
    // Works on the distance to the goal, which runs to 0. With way at -100 and a result of 80,
    // left is -80 and the content moves by -20.
    float left = -SmoothDamp(-way, 0, speed, smoothTime, std::numeric_limits<float>::infinity(),
                             Time::UnscaledDeltaTime());
    // A snap after a drag carries over no more speed than it began with. Auto scroll mostly starts
    // from rest, where this limit would take its speed away in each frame.
    if (!isAutoScroll) speed = Clamp(speed, -fastest, fastest);
    MoveContent(way - left);
    way = left;
    co_await NextFrame();
    if (Time::UnscaledNow() - start > settings.SnappingTimeOutDuration) break;
  }
  // Covers what is left in one step: the last bit within the threshold, the rest after a time-out,
  // or the whole way when not animated.
  MoveContent(way);
}

// The content moves by its own speed; a spring changes that.
Routine CarouselBase::SnapBounceContent(float way) {
  const CarouselSettings& settings = *m_CarouselSettings;
  // Fixed at the start, because the content's own position changes while it swings.
  Vector2 target = Content()->AnchoredPosition() + Way(way);
  double start = Time::UnscaledNow();
  for (;;) {
    Vector2 left = target - Content()->AnchoredPosition();
    // The pull grows with the distance: 50 left, a strength of 100 and a frame of 0.02 seconds add
    // 100 to the speed. A damping of 0.1 then keeps nine tenths of it.
    Vector2 velocity = Velocity() + left * (settings.BounceStrength * Time::UnscaledDeltaTime());
    SetVelocity(velocity * (1 - Clamp01(settings.BounceDamping)));
    co_await NextFrame();
    // Near alone isn't enough, as the content also passes the target at full speed while it
    // swings.
    bool isThere = Distance(Content()->AnchoredPosition(), target) <= settings.SnappingDistanceThreshold &&
                   Velocity().Length() <= settings.BounceVelocityThreshold;
    if (isThere || Time::UnscaledNow() - start > settings.SnappingTimeOutDuration) break;
  }
  // Ends exactly on the target, also after a time-out.
  Content()->SetAnchoredPosition(target);
  StopMovement();
}

// --- By itself

void CarouselBase::RunAutoScroll(bool isForced) {
  if (!m_CarouselSettings || !(isForced || m_CarouselSettings->IsAutoScrollEnabled) || !IsActiveAndEnabled())
    return;
  // Only one such routine may run, and the interval starts anew.
  StopAutoScroll();
  m_AutoScrollRoutine = StartRoutine(RunAutoScrollLogic());
}

void CarouselBase::StopAutoScroll() { m_AutoScrollRoutine.Stop(); }

Routine CarouselBase::RunAutoScrollLogic() {
  for (;;) {
    while (m_IsSnapping) co_await NextFrame();
    // At least a frame, also without an interval.
    float elapsed = 0;
    do {
      co_await NextFrame();
      elapsed += Time::UnscaledDeltaTime();
    } while (elapsed < m_CarouselSettings->AutoScrollInterval);
    // Doesn't wait for the snap, which runs as a routine of its own; the check at the top of the
    // loop holds the next interval back until it is done. Stopping auto scroll therefore leaves a
    // snap under way alone.
    RunSnapping(true, SnappingDirectionType::Forward, true);
  }
}

}  // namespace MirelUICarousel
