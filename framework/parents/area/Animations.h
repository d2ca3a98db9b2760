#pragma once
// What moves in the parents' area: tabs slide in, and the header makes room while a tab is scrolled.
#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "framework/parents/screens/widgets/SmallWidgets.h"

namespace engine {
class CanvasGroup;
class LayoutElement;
class RectTransform;
}  // namespace engine

namespace MirelParentsArea {

// A value at each end of the header's motion.
struct ExpandAndCollapse {
  float m_Expand = 0, m_Collapse = 0;
  float At(float collapsed) const { return engine::Lerp(m_Expand, m_Collapse, collapsed); }
  void Fields(engine::FieldVisitor& f) { f("m_Expand", m_Expand), f("m_Collapse", m_Collapse); }
};

// Each run goes from one end to the other, also when it interrupts the other way.
class HeaderAnimationBaseComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float HeaderExpandHeight() const { return m_HeaderHeight.m_Expand; }
  float HeaderCollapseHeight() const { return m_HeaderHeight.m_Collapse; }
  void Run(bool collapses);

 private:
  engine::Routine Animate(bool collapses);
  void Apply(float collapsed);

  float m_AnimationLength = 0.25f;
  engine::Curve m_AnimationCurve;
  engine::Ref<engine::LayoutElement> m_PseudoHeaderLayoutElement;  // keeps the header's place in the layout
  engine::Ref<engine::RectTransform> m_HeaderContainerRectTransform;
  ExpandAndCollapse m_HeaderHeight{150, 125};
  engine::Ref<engine::LayoutElement> m_TopSpaceLayoutElement, m_BottomSpaceLayoutElement,
      m_TitleLayoutElement;
  ExpandAndCollapse m_TopSpaceHeight, m_BottomSpaceHeight, m_TitleSpaceHeight, m_TitleAnchoredYPosition;
  engine::Ref<engine::CanvasGroup> m_TitleCanvasGroup;
  engine::Ref<engine::RectTransform> m_TitleRectTransform;
  engine::Routine m_AnimationRoutine;
};

// Comes from the side and fades in.
class TabViewElementAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void RunAnimation();

 private:
  engine::Routine Animate();
  float m_AnimationLength = 0.25f, m_XOffsetStartingPosition = 150;
  engine::Curve m_AnimationCurve;
  engine::Ref<engine::CanvasGroup> m_CanvasGroup;
  float m_EndXPosition = 0;
  engine::Routine m_AnimationRoutine;
};

// Beside a tab's scroll view: decides whether the header collapses or expands.
class TabScrollRectComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnDestroy() override;
  engine::Action ExpandHeaderAction, CollapseHeaderAction;
  float HeaderExpandHeight = 0, HeaderCollapseHeight = 0;

 private:
  void OnBeginDrag();
  void OnEndDrag();
  void OnValueChanged(engine::Vector2 position);
  void Decide();
  engine::Ref<MirelStore::ScrollRectObserver> m_ScrollRectObserver;
  float m_ScrollContentNormalizedTop = 0.9999f, m_HeaderAnimationDraggingThreshold = 0;
  float m_RestingPosition = 0;
  bool m_IsDragging = false;
  engine::Listening heard_;
};

}  // namespace MirelParentsArea
