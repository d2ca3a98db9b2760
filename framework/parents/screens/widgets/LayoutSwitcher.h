/*
 * Declares a component that puts its children in a row or a column, depending on the room that the
 * texts need. UpdateLayout picks the type and applies it; a type set through SwitchToLayout holds
 * until the next update.
 */
#pragma once
// Side by side while the texts are short, else one above the other.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/LayoutGroup.h"
#include "framework/parents/screens/texts/LocalizedTextComponent.h"

namespace MirelStore {

class LayoutSwitcher : public engine::Component {
 public:
  enum class LayoutSwitcherType { Horizontal, Vertical };
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override { UpdateLayout(); }
  void UpdateLayout() { SwitchToLayout(GetTargetLayoutType()); }
  LayoutSwitcherType GetTargetLayoutType() const;
  void SwitchToLayout(LayoutSwitcherType type);

 private:
  struct LayoutSettings {
    bool ChildControlWidth = false, ChildControlHeight = false;
    bool ChildForceExpandWidth = false, ChildForceExpandHeight = false;
    bool ChildScaleWidth = false, ChildScaleHeight = false;
    float Spacing = 0;
    void Fields(engine::FieldVisitor& f);
  };
  template <class Wanted, class Other>
  void Use(const LayoutSettings& settings);

  std::vector<engine::Ref<LocalizedTextComponent>> m_LayoutLocalizedTextComponents;
  // Holds for each text by itself, not for their sum; a text of exactly this length still fits.
  int m_MaxHorizontalTextLength = 20;
  engine::Ref<engine::RectTransform> m_HorizontalParentReference;
  // A share of the parent's width: 0.5 is half of it.
  float m_MaxHorizontalParentPercentage = 0.5f;
  LayoutSettings m_HorizontalLayoutSettings, m_VerticalLayoutSettings;
  bool isTurned_ = false;
};

}  // namespace MirelStore
