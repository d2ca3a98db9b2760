/*
 * Gives one object sizes that are set by hand instead of worked out from its content. What
 * measures the object asks for them through the layout interfaces, and
 * LayoutGroup::CollectChildren reads the wish to be ignored. The setters share one path that
 * stores the value and then reports the change.
 */
#pragma once
// Tells the layout above what size an object wants, or to leave it alone.
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiLayout.h"

namespace engine {

class LayoutElement : public UiComponent, public ILayoutElement, public ILayoutIgnorer {
 public:
  void Fields(FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override;

  // Below 0: the element says nothing, and the object's other elements count.
  float MinWidth() const override { return m_MinWidth; }
  void SetMinWidth(float width) { Set(m_MinWidth, width); }
  float MinHeight() const override { return m_MinHeight; }
  void SetMinHeight(float height) { Set(m_MinHeight, height); }
  float PreferredWidth() const override { return m_PreferredWidth; }
  void SetPreferredWidth(float width) { Set(m_PreferredWidth, width); }
  float PreferredHeight() const override { return m_PreferredHeight; }
  void SetPreferredHeight(float height) { Set(m_PreferredHeight, height); }
  float FlexibleWidth() const override { return m_FlexibleWidth; }
  void SetFlexibleWidth(float width) { Set(m_FlexibleWidth, width); }
  float FlexibleHeight() const override { return m_FlexibleHeight; }
  int LayoutPriority() const override { return m_LayoutPriority; }
  bool IgnoreLayout() const override { return m_IgnoreLayout; }
  void SetIgnoreLayout(bool ignore) { Set(m_IgnoreLayout, ignore); }

 private:
  // Reports only a real change, so setting the same size over and over causes no new layout.
  template <class T>
  void Set(T& field, T value) {
    if (field == value) return;
    field = value;
    MarkChanged();
  }
  void MarkChanged();

  // A size of 0 would be a real answer, so a fresh element starts below it and leaves all six
  // open.
  float m_MinWidth = -1, m_MinHeight = -1, m_PreferredWidth = -1, m_PreferredHeight = -1;
  float m_FlexibleWidth = -1, m_FlexibleHeight = -1;
  int m_LayoutPriority = 1;
  bool m_IgnoreLayout = false;
};

}  // namespace engine
