/*
 * Moves an asset from a multiplexer into a target each time UpdateContent runs. The template makes
 * the checks and a derived class does the writing, as the text applicator does for both kinds of
 * text.
 */
#pragma once
// What a screen's objects do with the portfolio's answers, with each repaint.
#include "engine/render/Renderer.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "framework/parents/screens/portfolios/Multiplexers.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/parents/screens/views/ViewListener.h"
#include "framework/pictures/canvas/MeshGraphic.h"
#include "framework/pictures/carousel/CarouselCard.h"

namespace MirelStore {

// Puts the asset that a multiplexer gives into its target.
template <class TTarget, class TAsset>
class AbstractPortfolioAssetApplicator : public AbstractPortfolioComponent {
 public:
  void Fields(engine::FieldVisitor& f) override {
    AbstractPortfolioComponent::Fields(f);
    f("m_RequirePortfolioSystem", m_RequirePortfolioSystem);
    f("m_AllowSettingNullAssets", m_AllowSettingNullAssets);
    f("m_TargetObject", m_TargetObject), f("m_Multiplexer", m_Multiplexer);
  }
  void UpdateContent() override {
    // Until there is a manager with an identifier, the content stays as it was.
    if (m_RequirePortfolioSystem && !PortfolioSystemInitializedRule::IsRuleSatisfiedFor()) return;
    if (!m_TargetObject || !m_Multiplexer) return;
    engine::Ref<TAsset> asset = m_Multiplexer->Asset();
    // A missing asset leaves the old content in place unless nulls are allowed, so an
    // implementation meets null only where that flag is set.
    if (asset || m_AllowSettingNullAssets) UpdateContentImpl(*m_TargetObject, asset);
  }

 protected:
  virtual void UpdateContentImpl(TTarget& target, const engine::Ref<TAsset>& asset) = 0;

 private:
  bool m_RequirePortfolioSystem = true, m_AllowSettingNullAssets = false;
  engine::Ref<TTarget> m_TargetObject;
  engine::Ref<AbstractAssetMultiplexer<TAsset>> m_Multiplexer;
};

template <class TText>
class PortfolioTextApplicatorFor
    : public AbstractPortfolioAssetApplicator<TText, MirelLocalization::LocalizedStringDefinition> {
  void UpdateContentImpl(
      TText& text, const engine::Ref<MirelLocalization::LocalizedStringDefinition>& definition) override {
    // With nulls allowed, a missing definition gives an empty string here and so clears the text.
    text.SetText(TextUtil::TextOf(definition));
  }
};
using PortfolioTextApplicator = PortfolioTextApplicatorFor<engine::Text>;
using PortfolioTextMeshProApplicator = PortfolioTextApplicatorFor<engine::TextMesh>;

}  // namespace MirelStore
