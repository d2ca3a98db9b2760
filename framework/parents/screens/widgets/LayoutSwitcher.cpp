/*
 * Chooses between a row and a column for a set of texts and swaps the object's layout group to
 * match. GetTargetLayoutType measures the texts, SwitchToLayout orders the children and Use
 * exchanges the group. The check runs at the start and again after a completed repaint of the
 * screen, which can change the texts.
 */
#include "framework/parents/screens/widgets/LayoutSwitcher.h"

#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/World.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UiLayout.h"
#include "framework/parents/screens/texts/TextUtil.h"
#include "framework/parents/screens/views/View.h"
#include "framework/parents/screens/views/ViewListener.h"

using namespace engine;

namespace MirelStore {

void LayoutSwitcher::LayoutSettings::Fields(FieldVisitor& f) {
  f("m_ChildControlWidth", ChildControlWidth), f("m_ChildControlHeight", ChildControlHeight);
  f("m_ChildForceExpandWidth", ChildForceExpandWidth), f("m_ChildForceExpandHeight", ChildForceExpandHeight);
  f("m_ChildScaleWidth", ChildScaleWidth), f("m_ChildScaleHeight", ChildScaleHeight);
  f("m_Spacing", Spacing);
}

void LayoutSwitcher::Fields(FieldVisitor& f) {
  f("m_LayoutLocalizedTextComponents", m_LayoutLocalizedTextComponents);
  f("m_MaxHorizontalTextLength", m_MaxHorizontalTextLength);
  f("m_HorizontalParentReference", m_HorizontalParentReference);
  f("m_MaxHorizontalParentPercentage", m_MaxHorizontalParentPercentage);
  f("m_HorizontalLayoutSettings", m_HorizontalLayoutSettings);
  f("m_VerticalLayoutSettings", m_VerticalLayoutSettings);
}

// Texts of another language have other lengths.
void LayoutSwitcher::OnCreate() {
  ViewListener::Of(*this).ViewRepaintCompletedImpl = {this, [this](View& view) {
                                                        // The rebuild comes first because UpdateLayout
                                                        // compares text widths with the parent's width,
                                                        // which could still be that of the old layout.
                                                        if (view.RectTransform())
                                                          UiLayout::RebuildNow(*view.RectTransform());
                                                        UpdateLayout();
                                                      }};
}

LayoutSwitcher::LayoutSwitcherType LayoutSwitcher::GetTargetLayoutType() const {
  if (m_LayoutLocalizedTextComponents.size() < 2) return LayoutSwitcherType::Horizontal;
  // Without a parent the room is 0, so a text with any width at all asks for the column.
  float room = m_HorizontalParentReference ? m_HorizontalParentReference->Width() : 0;
  for (const Ref<LocalizedTextComponent>& text : m_LayoutLocalizedTextComponents) {
    if (!text || !text->Owner().ActiveSelf()) continue;
    // Counts code points, not bytes: a Cyrillic letter is one, not two.
    int length = static_cast<int>(Utf32(text->Text()).size());
    // One text that is too long is enough. With the defaults and a parent 400 wide, 21 characters
    // or a width of 201 give the column; 20 characters at 200 still fit the row.
    if (length > m_MaxHorizontalTextLength ||
        text->PreferredTextWidth() > room * m_MaxHorizontalParentPercentage)
      return LayoutSwitcherType::Vertical;
  }
  return LayoutSwitcherType::Horizontal;
}

// An object has one group at a time.
template <class Wanted, class Other>
void LayoutSwitcher::Use(const LayoutSettings& settings) {
  // Destroyed at once, so that the other group is gone by the time Add runs below.
  if (Ref<Other> other = Get<Other>()) DestroyNow(other.Get());
  // A group of the wanted kind stays as it is; the settings are only applied to a new one.
  if (Get<Wanted>()) return;
  Ref<Wanted> group = Owner().Add<Wanted>();
  group->SetChildAlignment(Alignment::kMiddleCenter);
  group->SetChildControlWidth(settings.ChildControlWidth);
  group->SetChildControlHeight(settings.ChildControlHeight);
  group->SetChildForceExpandWidth(settings.ChildForceExpandWidth);
  group->SetChildForceExpandHeight(settings.ChildForceExpandHeight);
  group->SetChildScaleWidth(settings.ChildScaleWidth);
  group->SetChildScaleHeight(settings.ChildScaleHeight);
  group->SetSpacing(settings.Spacing);
}

// Side by side, the first one stands where a line begins.
void LayoutSwitcher::SwitchToLayout(LayoutSwitcherType type) {
  const bool turned = type == LayoutSwitcherType::Horizontal && TextUtil::ReadsRightToLeft();
  // Reversing twice restores the order, so only a change may reverse. isTurned_ remembers how the
  // children stand now.
  if (std::exchange(isTurned_, turned) != turned) {
    std::vector<SceneObject*> children = Owner().Children();
    // Each child in turn goes to the front: A B C becomes B A C, then C B A.
    for (SceneObject* child : children) child->SetAsFirstSibling();
  }
  if (type == LayoutSwitcherType::Vertical)
    Use<VerticalLayoutGroup, HorizontalLayoutGroup>(m_VerticalLayoutSettings);
  else
    Use<HorizontalLayoutGroup, VerticalLayoutGroup>(m_HorizontalLayoutSettings);
}

}  // namespace MirelStore
