/*
 * Decides whether a card may be shown by asking the components beside it, and hands the carousel's
 * settings to a field visitor by name. The carousel asks a template before it makes an instance of
 * it, and goes on reading the settings while it runs.
 */
#include "framework/pictures/carousel/CarouselSettings.h"

#include <algorithm>

using namespace engine;

namespace MirelUICarousel {

bool CarouselCard::IsEligible() const {
  std::vector<Ref<ICarouselCardEligibility>> judges = Owner().GetAll<ICarouselCardEligibility>();
  // A card without any judge is eligible, since all_of is true for an empty list. The first no
  // ends the search.
  return std::all_of(judges.begin(), judges.end(), [](const auto& judge) { return judge->IsEligible(); });
}

// The scaled sizes and movement offsets aren't visited, as they are computed from these fields on
// each call.
void CarouselSettings::Fields(FieldVisitor& f) {
  f("CarouselCards", CarouselCards);
  f("CardWidth", CardWidth);
  f("CardHeight", CardHeight);
  f("CardScale", CardScale);
  f("ApplyCardScaleToTransformScale", ApplyCardScaleToTransformScale);
  f("CardSpacing", CardSpacing);
  f("MinCardsToEnableScrolling", MinCardsToEnableScrolling);
  f("CardAlignmentWhenNotScrollable", CardAlignmentWhenNotScrollable);
  f("ShouldLoop", ShouldLoop);
  f("CenterCurrentApp", CenterCurrentApp);
  f("SnappingPointResolver", SnappingPointResolver);
  f("SnappingDistanceThreshold", SnappingDistanceThreshold);
  f("VelocityThreshold", VelocityThreshold);
  f("SnappingTimeOutDuration", SnappingTimeOutDuration);
  f("SnappingSmoothTime", SnappingSmoothTime);
  f("IsAutoScrollEnabled", IsAutoScrollEnabled);
  f("AutoScrollInterval", AutoScrollInterval);
  f("AutoScrollTransitionTime", AutoScrollTransitionTime);
  f("MaxNonLoopingOutOfBoundsDistance", MaxNonLoopingOutOfBoundsDistance);
  f("ExtraFrontSpace", ExtraFrontSpace);
  f("ExtraBackSpace", ExtraBackSpace);
  f("UseBounceEffect", UseBounceEffect);
  f("BounceStrength", BounceStrength);
  f("BounceDamping", BounceDamping);
  f("BounceVelocityThreshold", BounceVelocityThreshold);
  f("OutOfBoundsDamping", OutOfBoundsDamping);
}

}  // namespace MirelUICarousel
