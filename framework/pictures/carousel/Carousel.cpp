/*
 * Builds a carousel's cards from its settings, lays them out and keeps them in place while the
 * content moves. Initialize runs once from OnStart: cards first, then spacers and layout, and
 * after a frame the starting position and auto scroll. From then on OnScroll answers each move,
 * either by carrying cards from one end of the strip to the other or by holding the content at its
 * ends. Positions are reduced to one number along the reading direction, so that rows and columns
 * share the code. A drag stops snapping and auto scroll, and its end starts them again.
 */
#include "framework/pictures/carousel/Carousel.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/World.h"
#include "engine/ui/ContentSizeFitter.h"
#include "engine/ui/LayoutElement.h"

using namespace engine;

namespace MirelUICarousel {

void CarouselBase::Fields(FieldVisitor& f) {
  ScrollRect::Fields(f);
  f("m_CarouselSettings", m_CarouselSettings);
  f("m_LayoutGroup", m_LayoutGroup);
}

void CarouselBase::OnCreate() {
  // The base class must not hold the content at its ends: a strip that goes round has none, and
  // for the others UpdateOutOfBoundsPosition does it.
  SetMovement(MovementType::kUnrestricted);
  SetHorizontal(Direction() == kHorizontal);
  SetVertical(Direction() == kVertical);
  OnValueChanged.Add(this, &CarouselBase::OnScroll);
}

void CarouselBase::OnDisable() {
  StopAllRoutines();
  // A stopped routine never reaches the line that clears this. Left set, it would keep auto scroll
  // waiting and switch off the limits at the ends.
  m_IsSnapping = false;
  ScrollRect::OnDisable();
}

// --- Measures

Vector2 CarouselBase::Way(float along) const {
  // y points up but a column is read downwards, hence the minus: Way(10) is (0, -10) there.
  return Direction() == kHorizontal ? Vector2(along, 0) : Vector2(0, -along);
}

RectTransform& CarouselBase::View() const { return Viewport() ? *Viewport() : GetRectTransform(); }

CarouselBase::Span CarouselBase::ViewSpan() const {
  const Rect& view = View().GetRect();
  // In a column the ends swap along with the sign, so start stays the smaller: y from -300 to 0
  // becomes 0 to 300.
  return Direction() == kHorizontal ? Span{view.x, view.XMax()} : Span{-view.YMax(), -view.y};
}

// Without the child's own scale, as the layout counts.
CarouselBase::Span CarouselBase::SpanOf(const RectTransform& child) const {
  // The rect is relative to the child's pivot, so the pivot is first brought into the view's
  // space. A pivot at 100 with a rect from -50 to 50 gives 50 to 150.
  float pivot = Along(View().Owner().InverseTransformPoint(child.Owner().Position()).XY());
  const Rect& rect = child.GetRect();
  return Direction() == kHorizontal ? Span{pivot + rect.x, pivot + rect.XMax()}
                                    : Span{pivot - rect.YMax(), pivot - rect.y};
}

// In sibling order, which the cycling relies on. Whatever else is active under the content counts
// too, spacers included.
std::vector<RectTransform*> CarouselBase::ActiveChildren() const {
  std::vector<RectTransform*> active;
  if (!Content()) return active;
  for (const SceneObject* child : Content()->Owner().Children())
    if (RectTransform* rect = RectTransform::Of(child); rect && child->IsActive()) active.push_back(rect);
  return active;
}

void CarouselBase::MoveContent(float way) {
  Content()->SetAnchoredPosition(Content()->AnchoredPosition() + Way(way));
}

// --- Start

Routine CarouselBase::Initialize() {
  if (!m_CarouselSettings || !Content()) co_return;
  const CarouselSettings& settings = *m_CarouselSettings;
  // Must come before the test below, which counts both the instances and the content's active
  // children.
  CreateCarouselCards();
  // This ends the routine at its next wait.
  if (static_cast<int>(m_CarouselCardsInstances.size()) < settings.MinCardsToEnableScrolling || LeavesHole())
    DisableScrolling();
  if (!settings.ShouldLoop) {
    if (settings.ExtraFrontSpace > 0) CreateSpacer(true, settings.ExtraFrontSpace);
    if (settings.ExtraBackSpace > 0) CreateSpacer(false, settings.ExtraBackSpace);
  }
  // Also needed when scrolling was just disabled, since the cards still have to be laid out. Only
  // what follows the wait is then left out.
  RefreshLayout();
  co_await NextFrame();
  if (settings.SnappingPointResolver != SnappingPointResolverType::CenterCard) {
    co_await RunSnappingLogic(false, SnappingDirectionType::DirectionOfLastScroll, false);
  } else if (const RectTransform* card = StartingCard()) {
    // The second term shortens the way where centring the card would pull the content past an end,
    // as with the first or last card of a strip that doesn't go round.
    float way = ViewSpan().Middle() - SpanOf(*card).Middle();
    MoveContent(way + WayBack(way));
  }
  RunAutoScroll(false);
  m_HasBeenInitialized = true;
}

// Eligibility is asked of the template. Empty entries and ineligible cards get no instance, so
// they don't count towards MinCardsToEnableScrolling either.
void CarouselBase::CreateCarouselCards() {
  for (const Ref<CarouselCard>& card : m_CarouselSettings->CarouselCards)
    if (card && card->IsEligible())
      m_CarouselCardsInstances.push_back(Instantiate(card, &Content()->Owner()));
  OnCarouselCardsCreated(m_CarouselCardsInstances);
}

// A strip that goes round can't fill a view in which all its cards are seen at once.
bool CarouselBase::LeavesHole() const {
  const CarouselSettings& settings = *m_CarouselSettings;
  const float card = Direction() == kHorizontal ? settings.ScaledCardWidth() : settings.ScaledCardHeight();
  // One spacing too many is counted here and taken off below: three cards of 100 with a spacing of
  // 10 make 330, so 320 are really covered.
  const float length = (card + settings.CardSpacing) * static_cast<float>(ActiveChildren().size());
  return settings.ShouldLoop && length - settings.CardSpacing <= ViewSpan().Length();
}

// The layout treats a spacer like a card and puts CardSpacing beside it too. WayToSnappingPoint
// adds the same sum for the front one.
void CarouselBase::CreateSpacer(bool isFront, float space) {
  Ref<RectTransform> spacer = RectTransform::Create(Format("Space - {0}", space), &Content()->Owner());
  if (isFront) spacer->Owner().SetAsFirstSibling();
  Ref<LayoutElement> element = spacer->Owner().Add<LayoutElement>();
  Direction() == kHorizontal ? element->SetPreferredWidth(space) : element->SetPreferredHeight(space);
}

void CarouselBase::DisableScrolling() {
  SetEnabled(false);
  if (!m_LayoutGroup) return;
  m_LayoutGroup->SetChildAlignment(m_CarouselSettings->CardAlignmentWhenNotScrollable);
  // The fitter would shrink the content to its cards again. With the content as long as the view,
  // the alignment set above has room to work in.
  if (Ref<ContentSizeFitter> fitter = m_LayoutGroup->Get<ContentSizeFitter>())
    Direction() == kHorizontal ? fitter->SetHorizontalFit(FitMode::kUnconstrained)
                               : fitter->SetVerticalFit(FitMode::kUnconstrained);
  Vector2 size = Content()->SizeDelta();
  size[Direction()] = ViewSpan().Length();
  Content()->SetSizeDelta(size);
}

void CarouselBase::RefreshLayout() {
  for (const Ref<CarouselCard>& card : m_CarouselCardsInstances) {
    if (!card) continue;
    Ref<LayoutElement> element = card->Owner().GetOrAdd<LayoutElement>();
    element->SetPreferredHeight(m_CarouselSettings->ScaledCardHeight());
    element->SetPreferredWidth(m_CarouselSettings->ScaledCardWidth());
    // The preferred sizes above already hold the scale; this makes the card's picture match them.
    if (m_CarouselSettings->ApplyCardScaleToTransformScale)
      card->Owner().SetLocalScale(m_CarouselSettings->CardScale);
  }
  if (!m_LayoutGroup) return Log::Error("LayoutGroup component is not set!", this);
  // An earlier call may have switched it off for a strip that goes round, so it's switched on
  // again before the rebuild.
  m_LayoutGroup->SetEnabled(true);
  m_LayoutGroup->SetSpacing(m_CarouselSettings->CardSpacing);
  UiLayout::RebuildNow(*Content());
  // From here on only the carousel moves the cards of a strip that goes round.
  if (!m_CarouselSettings->ShouldLoop) return;
  if (Ref<ContentSizeFitter> fitter = m_LayoutGroup->Get<ContentSizeFitter>()) fitter->SetEnabled(false);
  m_LayoutGroup->SetEnabled(false);
}

RectTransform* CarouselBase::StartingCard() const {
  const Cards& cards = m_CarouselCardsInstances;
  if (cards.empty()) return nullptr;
  Ref<CarouselCard> start = cards[static_cast<size_t>(Random::Range(0, static_cast<int>(cards.size())))];
  // The first card with this app's identity replaces the random one. GetThisApp and Identity both
  // give 0 unless overridden, and then the first card is taken.
  if (m_CarouselSettings->CenterCurrentApp) {
    int app = GetThisApp();
    auto own = std::find_if(cards.begin(), cards.end(),
                            [app](const auto& card) { return card && card->Identity() == app; });
    if (own != cards.end()) start = *own;
  }
  return start ? &start->CarouselCardRectTransform() : nullptr;
}

// --- Moving

void CarouselBase::OnScroll(Vector2) {
  if (!m_CarouselSettings || !Content()) return;
  // Carrying cards over moves the cards and not the content, so this difference is only the
  // scrolling itself.
  Vector2 moved = Content()->AnchoredPosition() - m_PreviousContentPosition;
  if (m_CarouselSettings->ShouldLoop) {
    // Content that moves in the reading direction opens a gap at the front, so a card is brought
    // there from the back.
    if (Along(moved) > 0)
      CycleToFront();
    else if (Along(moved) < 0)
      CycleToBack();
  } else {
    // The limit is on the square, so it stands for a way of 0.00001. Returning here keeps
    // m_ScrollDelta at the last real move, which snapping reads as the direction.
    if (moved.SqrLength() < 1e-10f) return;
    UpdateOutOfBoundsPosition();
    // Measured again, as the line above may have moved the content back.
    moved = Content()->AnchoredPosition() - m_PreviousContentPosition;
  }
  m_ScrollDelta = moved;
  m_PreviousContentPosition = Content()->AnchoredPosition();
}

// Cards that take no room would go round for ever.
static int MostSteps(size_t cardCount) { return static_cast<int>(cardCount) * 100; }

void CarouselBase::CycleToBack() {
  std::vector<RectTransform*> cards = ActiveChildren();
  // Without cards there are no steps, so front() and back() are never called on an empty list.
  for (int left = MostSteps(cards.size()); left > 0; --left) {
    // Measured anew in each round, because the card carried last has changed both ends.
    Span first = SpanOf(*cards.front()), last = SpanOf(*cards.back()), view = ViewSpan();
    if (CarriesEarly() ? last.end >= view.end : first.end >= view.start) return;
    RectTransform& card = *cards.front();
    // Puts the card one spacing behind the last. With first.start at -110, last.end at 320 and a
    // spacing of 10 it moves by 440 and then starts at 330.
    card.SetAnchoredPosition(card.AnchoredPosition() +
                             Way(last.end + m_CarouselSettings->CardSpacing - first.start));
    card.Owner().SetAsLastSibling();
    // Keeps the list in step with the sibling order just changed, so that it needn't be collected
    // again.
    std::rotate(cards.begin(), cards.begin() + 1, cards.end());
  }
}

void CarouselBase::CycleToFront() {
  std::vector<RectTransform*> cards = ActiveChildren();
  for (int left = MostSteps(cards.size()); left > 0; --left) {
    Span first = SpanOf(*cards.front()), last = SpanOf(*cards.back()), view = ViewSpan();
    if (CarriesEarly() ? first.start <= view.start : last.start <= view.end) return;
    RectTransform& card = *cards.back();
    // The mirror of CycleToBack: the card's end comes to lie one spacing before the first card's
    // start.
    card.SetAnchoredPosition(card.AnchoredPosition() +
                             Way(first.start - m_CarouselSettings->CardSpacing - last.end));
    card.Owner().SetAsFirstSibling();
    std::rotate(cards.begin(), cards.end() - 1, cards.end());
  }
}

// Content that is shorter than the view lies at its start.
float CarouselBase::WayBack(float moved) const {
  if (m_CarouselSettings->ShouldLoop) return 0;
  Span content = SpanOf(*Content()), view = ViewSpan();
  float place = content.start + moved - view.start,
        farthest = std::min(0.0f, view.Length() - content.Length());
  // Zero while the content is within its limits. With a view of 300 and content of 500, place may
  // run from -200 to 0: 30 gives -30, and -250 gives 50.
  return Clamp(place, farthest, 0.0f) - place;
}

void CarouselBase::UpdateOutOfBoundsPosition() {
  // While snapping, the content may lie beyond an end on its way back, and holding it here would
  // work against that.
  float back = m_IsSnapping ? 0 : WayBack();
  if (back == 0) return;
  float most = std::max(0.0f, m_CarouselSettings->MaxNonLoopingOutOfBoundsDistance);
  float damping = m_CarouselSettings->OutOfBoundsDamping > 0 ? m_CarouselSettings->OutOfBoundsDamping : 0.2f;
  float soft = ViewSpan().Length() * damping;
  // The farther it is pulled, the less it follows.
  float stretch = soft > 0 ? 1 - 1 / (std::fabs(back) / soft + 1) : 0;
  StopMovement();
  // With a view of 300 and a damping of 0.2, soft is 60. Content 60 beyond its start has back at
  // -60 and stretch at 0.5; with most at 100 it moves by -10 and stays 50 beyond. As stretch stays
  // below 1, it never gets farther out than most.
  MoveContent(back - Sign(back) * stretch * most);
}

void CarouselBase::OnBeginDrag(PointerEvent& event) {
  // Both are stopped first, or they would go on moving the content against the finger.
  StopSnapping();
  StopAutoScroll();
  ScrollRect::OnBeginDrag(event);
}

void CarouselBase::OnEndDrag(PointerEvent& event) {
  ScrollRect::OnEndDrag(event);
  // The content may still be rolling; RunSnappingLogic waits until it is slow enough.
  RunSnapping(true, SnappingDirectionType::DirectionOfLastScroll, false);
  RunAutoScroll(false);
}

}  // namespace MirelUICarousel
