#pragma once
// Pictures, models and objects that depend on another app of the makers.
#include "framework/parents/screens/portfolios/PortfolioComponents.h"

namespace MirelStore {

class PortfolioImageApplicator : public AbstractPortfolioAssetApplicator<engine::Image, engine::Sprite> {
  void UpdateContentImpl(engine::Image& image, const engine::Ref<engine::Sprite>& sprite) override {
    image.SetSprite(sprite);
  }
};

// Cards of a carousel are made only where all rules on them hold.
class PortfolioInstantiateEligibilityValidator : public engine::Component,
                                                 public MirelUICarousel::ICarouselCardEligibility {
 public:
  bool IsEligible() override { return IPortfolioRuleComponent::AreAllSatisfied(*this); }
};

class PortfolioMeshFilterApplicator
    : public AbstractPortfolioAssetApplicator<engine::MeshRenderer, engine::Mesh> {
  void UpdateContentImpl(engine::MeshRenderer& target, const engine::Ref<engine::Mesh>& mesh) override {
    target.SetSharedMesh(mesh);
  }
};

class PortfolioMeshGraphicApplicator
    : public AbstractPortfolioAssetApplicator<MirelUI::MeshGraphic, engine::Mesh> {
  void UpdateContentImpl(MirelUI::MeshGraphic& graphic, const engine::Ref<engine::Mesh>& mesh) override {
    graphic.SetMesh(mesh);
  }
};

// Its object is there while all rules on it hold.
class PortfolioObjectToggler : public AbstractPortfolioComponent {
 public:
  void UpdateContent() override { Owner().SetActive(IPortfolioRuleComponent::AreAllSatisfied(*this)); }
};

}  // namespace MirelStore
