#pragma once
// What greets parents on the first tab: a banner, and somebody who looks up from the end of the page.
#include <vector>

#include "framework/parents/area/ViewElements.h"

namespace engine {
class LayoutElement;
}

namespace MirelParentsArea {

// Shows one of its banners: by chance, among those of the highest priority.
class HomeBannerModule : public AbstractViewElement {
 public:
  void Repaint(engine::Action completeAction) override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> m_BannerObjects;
};
class BannerPriorityDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Priority", m_Priority); }
  int Priority() const { return m_Priority; }

 private:
  int m_Priority = 0;
};

class BannerViewElement : public TextButtonViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  engine::Routine FitTexts(engine::Action completeAction);
  engine::Ref<engine::Graphic> m_Background;
  engine::Ref<engine::Text> m_SecondaryText;
  // The texts' room is halfway between what they need and what there is.
  engine::Ref<engine::RectTransform> m_TextRectTransform, m_MaxWidthContainerRectTransform;
  engine::Ref<engine::LayoutElement> m_PseudoTextBoxLayoutElement;
};

enum class LayoutAlignment { Left, CenterLeft, Center, CenterRight, Right };
class CharacterPopUpDataProvider : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_LayoutAlignment", m_LayoutAlignment), f("m_Padding", m_Padding);
  }
  LayoutAlignment m_LayoutAlignment = LayoutAlignment::Center;
  int m_Padding = 0;
};
class CharacterPopUpModule : public AbstractViewElement {
 public:
  void Repaint(engine::Action completeAction) override;
};

// Slides up from the lower edge when the end of the page is near.
class CharacterPopUpViewElement : public AbstractViewElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint(engine::Action completeAction) override;

 private:
  void OnScrolled(engine::Vector2 position);
  void SetHiding(bool hides, bool animated);
  engine::Routine SlideTo(float y);
  engine::Ref<engine::RectTransform> m_CharacterTransform;
  engine::Ref<MirelStore::GraphicMultiplexerComponent> m_GraphicMultiplexerComponent;
  float m_AnimationDuration = 0.25f;
  engine::Ref<engine::ScrollRect> m_ScrollRect;
  bool m_IsHiding = false;
  engine::Routine m_Slide;
};

}  // namespace MirelParentsArea
