#pragma once
// The cards of a carousel, and how it moves.
#include <vector>

#include "engine/scene/Asset.h"
#include "engine/ui/Alignment.h"
#include "framework/pictures/carousel/CarouselCard.h"

namespace MirelUICarousel {

// What comes to rest where.
enum class SnappingPointResolverType {
  CenterCard,          // a card in the middle of the view
  CenterBetweenCards,  // the middle between two cards there
  StartingEdgeCard,    // a card at the view's left or upper edge
};

class CarouselSettings : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;

  std::vector<engine::Ref<CarouselCard>> CarouselCards;  // templates
  float CardWidth = 0, CardHeight = 0, CardScale = 0, CardSpacing = 0;
  bool ApplyCardScaleToTransformScale = true;
  int MinCardsToEnableScrolling = 0;
  engine::Alignment CardAlignmentWhenNotScrollable = engine::Alignment::kMiddleLeft;
  bool ShouldLoop = true;
  bool CenterCurrentApp = false;  // begins with this app's card, else with any

  SnappingPointResolverType SnappingPointResolver = SnappingPointResolverType::CenterCard;
  float SnappingDistanceThreshold = 0;  // so near is there
  float VelocityThreshold = 0;          // it snaps once it is this slow
  float SnappingTimeOutDuration = 0, SnappingSmoothTime = 0;

  bool IsAutoScrollEnabled = false;
  float AutoScrollInterval = 0, AutoScrollTransitionTime = 0;

  // Only when it doesn't loop.
  float MaxNonLoopingOutOfBoundsDistance = 0;  // how far a finger pulls it beyond an end
  float OutOfBoundsDamping = 0;                // how hard that is, a share of the view; 0: 0.2
  float ExtraFrontSpace = 0, ExtraBackSpace = 0;
  bool UseBounceEffect = false;  // springs back from there
  float BounceStrength = 0, BounceDamping = 0, BounceVelocityThreshold = 0;

  float ScaledCardWidth() const { return CardWidth * CardScale; }
  float ScaledCardHeight() const { return CardHeight * CardScale; }
  float HorizontalMovementOffset() const { return ScaledCardWidth() + CardSpacing; }
  float VerticalMovementOffset() const { return ScaledCardHeight() + CardSpacing; }
};

}  // namespace MirelUICarousel
