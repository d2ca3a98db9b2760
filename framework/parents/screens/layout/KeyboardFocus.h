#pragma once
// Lets keys do on a screen what fingers do: Tab and the arrows go from one control to the next, Return and
// Space press it. A ring shows where one is, until a finger comes.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/ui/Selectable.h"

namespace MirelUI {
class RectangleGraphic;
}

namespace MirelStore {

class KeyboardFocus : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Color", m_Color); }
  void OnStart() override;
  void OnLateFrame() override;
  void Move(int steps);

 private:
  // What is typed into comes before what is pressed; the corners come last.
  std::vector<engine::Ref<engine::Selectable>> Controls() const;
  engine::Ref<engine::Selectable> Selected() const;
  void Press(engine::Selectable& control);
  void ShowRing(const engine::Selectable* control);

  engine::Color m_Color{1, 0.784f, 0.271f, 1};
  bool m_UsesKeys = false;
  engine::Ref<MirelUI::RectangleGraphic> m_Ring;
};

}  // namespace MirelStore
