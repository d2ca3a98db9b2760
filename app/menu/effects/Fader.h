/*
 * Separates the timing of a fade from what is faded and from the shape of its progress, each
 * behind its own interface. Fader finds both below itself in OnCreate unless they are set, and
 * works without a curve.
 */
#pragma once
// Fades something in after a delay.
#include "app/menu/effects/EaseCurve.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
}

namespace VornaletBundle {

class IFadeable {
 public:
  virtual ~IFadeable() = default;
  virtual void SetAlpha(float alpha) = 0;
};

class ImageFadeable : public engine::Component, public IFadeable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void SetAlpha(float alpha) override;

 private:
  engine::Ref<engine::Image> m_Image;
};

class Fader : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnDisable() override { StopAnimation(); }
  void StartAnimation();
  // Leaves the alpha where the fade had got to.
  void StopAnimation() { m_Routine.Stop(); }
  void ForceStop() { SetAlpha(0); }
  void SetAlpha(float t);  // 0: the fade's beginning, 1: its end

 private:
  engine::Routine Run();
  engine::Ref<IFadeable> m_Fadeable;
  engine::Ref<IParameterizedCurve> m_Curve;
  float m_StartDelay = 0, m_Duration = 2;
  // Alpha at the beginning and at the end; a larger first value makes it a fade out.
  engine::Vector2 m_AlphaRange{0, 1};
  engine::Routine m_Routine;
};

}  // namespace VornaletBundle
