#pragma once
// The base of what fingers work with: it shows whether it is pressed, selected or out of use.
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// What the target graphic is multiplied with in each state.
struct StateColors {
  Color m_NormalColor{1, 1, 1, 1}, m_HighlightedColor{1, 1, 1, 1}, m_PressedColor{0.78f, 0.78f, 0.78f, 1};
  Color m_SelectedColor{1, 1, 1, 1}, m_DisabledColor{0.78f, 0.78f, 0.78f, 0.5f};
  float m_ColorMultiplier = 1, m_FadeDuration = 0.1f;
  void Fields(FieldVisitor& f);
  bool operator==(const StateColors&) const = default;
};

class Selectable : public UiComponent,
                   public IPointerDownHandler,
                   public IPointerUpHandler,
                   public IPointerEnterHandler,
                   public IPointerExitHandler,
                   public ISelectHandler,
                   public IDeselectHandler {
 public:
  void Fields(FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnLoaded() override { ShowState(true); }
  void OnGroupChanged() override;

  // Its own switch; IsInteractable() also asks the canvas groups above it.
  bool Interactable() const { return m_Interactable; }
  void SetInteractable(bool interactable);
  bool IsInteractable() const;

  const StateColors& Colors() const { return m_Colors; }
  void SetColors(const StateColors& colors);
  // The graphic that shows the state; at first the one on the same object.
  Ref<Graphic> TargetGraphic() const { return m_TargetGraphic; }
  bool IsPressed() const { return pressed_ && inside_; }

  void Select();  // the event system sends typed text here from now on

  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnPointerEnter(PointerEvent& event) override;
  void OnPointerExit(PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override;

 protected:
  void ShowState(bool atOnce);

 private:
  bool m_Interactable = true;
  StateColors m_Colors;
  Ref<Graphic> m_TargetGraphic;
  bool pressed_ = false, inside_ = false, selected_ = false;
};

}  // namespace engine
