/*
 * Splits the work between a controller, which chooses the promotion and owns the button object
 * made for it, and a button component on the promotion's prefab, which does the moving. Whoever
 * uses the controller sets IsEnabledFunc and OpenAction before calling Show().
 */
#pragma once
// Shows the promotion that is allowed now, as a button that slides in.
#include "engine/animation/Curve.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "framework/parents/promo/Definitions.h"
#include "framework/pictures/flipbooks/FigureAnimation.h"

namespace MirelProductPromo {

class IProductPromoButton : public engine::Component {
 public:
  // The controller fills this in after creating the button and before it calls Show().
  engine::Action OpenAction;
  // Moves the container that it lies in.
  virtual engine::Routine Show(bool isAnimated, engine::Ref<engine::RectTransform> animated) = 0;
};

class ProductPromoButton : public IProductPromoButton {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  engine::Routine Show(bool isAnimated, engine::Ref<engine::RectTransform> animated) override;

 private:
  // OnEnable() binds this method and not OpenAction itself, so the action may be set after the
  // button is enabled.
  void DispatchOpenAction() { OpenAction(); }
  engine::Ref<engine::Button> m_Button;
  engine::Curve m_AnimationCurve;
  float m_AnimationDuration = 0.5f, m_AnimationDelay = 0;
  // Anchored positions of the container; by default it comes in from 200 units to the right.
  engine::Vector2 m_Start{200, 0}, m_End{0, 0};
};

class ProductPromoButtonAnimation : public MirelMesh::FigureAnimation {};

class ProductPromoController : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_ContentContainer", m_ContentContainer); }
  engine::Delegate<bool()> IsEnabledFunc;  // none: never
  engine::Delegate<void(const MirelCore::SceneReference&)> OpenAction;
  void Show(bool isAnimated, bool triggerImpression);
  void Hide();

 private:
  engine::Routine RunProcessProductPromoDefinitions(bool isAnimated, bool triggerImpression);
  void RemovePromoProductButton();
  void FitToSafeArea(bool useSafeArea);
  void DispatchOpenAction();
  void Track(const char* event) const;
  engine::Ref<engine::RectTransform> m_ContentContainer;
  engine::Ref<ProductPromoDefinition> m_CurrentProductPromoDefinition;
  // Made from the prefab, and destroyed when it is replaced or hidden.
  engine::Ref<engine::SceneObject> m_CurrentProductPromoButton;
};

}  // namespace MirelProductPromo
