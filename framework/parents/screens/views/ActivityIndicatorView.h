#pragma once
// The screen that waits, and the dots that go round on it.
#include <string>
#include <vector>

#include "framework/parents/screens/views/AnimatedView.h"

namespace engine {
class Graphic;
class Text;
}  // namespace engine

namespace MirelStore {

class ActivityIndicatorView : public AnimatedView {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Repaint() override;

 protected:
  // Null: the screen has no title.
  virtual const char* TitleKey() const { return nullptr; }
  virtual const char* TitleDefault() const { return ""; }

 private:
  engine::Ref<engine::Text> m_TitleText;
};

class ActivityIndicatorConnectingView : public ActivityIndicatorView {
 protected:
  const char* TitleKey() const override { return "ActivityIndicator.Connecting.Title.Text"; }
  const char* TitleDefault() const override { return "Connecting"; }
};

// One dot after the other lights up.
class ActivityIndicator : public engine::Component {
 public:
  static constexpr float SecondsPerDot = 1.0f / 24;
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Routine Run();
  std::vector<engine::Ref<engine::Graphic>> m_Dots;
  engine::Color m_InactiveColor;
  std::vector<engine::Color> m_ActivateColors;  // one a dot; the last one serves those without
  engine::Routine m_Routine;
};

}  // namespace MirelStore
