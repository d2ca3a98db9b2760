/*
 * Reads the key strokes late in the frame, moves the selection among the controls below its owner
 * or presses the selected one, then places the ring to match. The selection itself lives in the
 * engine's EventSystem and is asked for anew, so changes made elsewhere are seen. What is kept
 * here is m_UsesKeys: moving by key or completing a form sets it, a touch clears it, and both the
 * ring and pressing depend on it.
 */
#include "framework/parents/screens/layout/KeyboardFocus.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "framework/parents/forms/FormInputNavigation.h"
#include "framework/pictures/canvas/ShapeGraphic.h"

using namespace engine;

namespace MirelStore {

void KeyboardFocus::OnStart() {
  // A completed form acts like Tab: the selection goes on to the next control and the ring may
  // show.
  if (Ref<FormInputNavigation> form = Get<FormInputNavigation>())
    form->FormCompletedAction = {this, [this] {
                                   m_UsesKeys = true;
                                   Move(1);
                                 }};
}

std::vector<Ref<Selectable>> KeyboardFocus::Controls() const {
  std::vector<Ref<Selectable>> controls = GetAllBelow<Selectable>();
  std::erase_if(controls, [](const Ref<Selectable>& control) { return !control->IsInteractable(); });
  // Direct children of the owner go to the end, and the order within both groups stays. With a
  // direct child Close, [Close, Name, Send] becomes [Name, Send, Close].
  std::ranges::stable_partition(
      controls, [this](const Ref<Selectable>& control) { return control->Owner().Parent() != &Owner(); });
  return controls;
}

// Null when there is no event system, when the selection lies outside this screen, or when the
// object has no Selectable.
Ref<Selectable> KeyboardFocus::Selected() const {
  Ref<EventSystem> events = EventSystem::Current();
  Ref<SceneObject> object = events ? events->SelectedObject() : nullptr;
  return object && object->IsBelow(Owner()) ? object->Get<Selectable>() : nullptr;
}

void KeyboardFocus::Move(int steps) {
  std::vector<Ref<Selectable>> controls = Controls();
  if (controls.empty()) return;
  int count = static_cast<int>(controls.size());
  auto found = std::ranges::find(controls, Selected());
  // Without a known place, forward starts at the first control and back at the last. Otherwise it
  // wraps: of 4 controls, one step back from 0 is (0 - 1 + 4) % 4 = 3. As count is added once,
  // steps must not be below -count.
  int next = found == controls.end() ? (steps > 0 ? 0 : count - 1)
                                     : (static_cast<int>(found - controls.begin()) + steps + count) % count;
  controls[next]->Select();
}

void KeyboardFocus::Press(Selectable& control) {
  if (auto* button = dynamic_cast<Button*>(&control))
    button->Press();
  else if (auto* toggle = dynamic_cast<Toggle*>(&control))
    toggle->SetIsOn(!toggle->IsOn());
  else if (auto* choice = dynamic_cast<Dropdown*>(&control))
    choice->Open();
}

void KeyboardFocus::OnLateFrame() {
  if (!CanvasGroup::StateOf(&Owner()).blocksRaycasts) return ShowRing(nullptr);  // another screen lies on it
  // Cleared before the strokes are read, so a moving key in the same frame as a touch wins.
  if (Input::TouchCount() > 0) m_UsesKeys = false;
  Ref<Selectable> selected = Selected();
  bool isField = selected && selected.As<InputField>();
  std::vector<KeyStroke> strokes = Input::KeyStrokes();
  for (const KeyStroke& stroke : strokes) {
    // In a field the arrows are left to the text, while Tab still leads out of it.
    bool arrows = !isField, back = stroke.key == Key::kTab ? stroke.shift : stroke.key == Key::kUp;
    bool moves = stroke.key == Key::kTab || (arrows && (stroke.key == Key::kUp || stroke.key == Key::kDown));
    bool presses = stroke.key == Key::kReturn || stroke.key == Key::kSpace;
    if (moves) {
      m_UsesKeys = true;
      Move(back ? -1 : 1);
    } else if (presses && selected && !isField && m_UsesKeys && !stroke.repeated) {
      // After a touch, Return and Space do nothing here until a key has moved the selection. A key
      // held down presses once, as repeats are left out.
      Press(*selected);
    }
  }
  // Asked again, since Move may have changed it.
  selected = Selected();
  ShowRing(m_UsesKeys && selected && !selected.As<InputField>() ? selected.Get() : nullptr);
}

// Fields have a ring of their own.
void KeyboardFocus::ShowRing(const Selectable* control) {
  static constexpr float kGap = 4;
  static constexpr int kWidth = 8;
  if (!control) {
    if (m_Ring) m_Ring->Owner().SetActive(false);
    return;
  }
  if (!m_Ring) {
    Ref<RectTransform> ring = RectTransform::Create("Focus ring", &Owner());
    // Keeps a layout group on the owner from placing the ring as one of its parts; ScreenLayout,
    // for one, takes the last part for its panel.
    ring->Owner().Add<LayoutElement>()->SetIgnoreLayout(true);
    m_Ring = ring->Owner().Add<MirelUI::RectangleGraphic>();
    // The ring lies over the control and must let touches through.
    m_Ring->SetRaycastTarget(false);
    Ref<MirelUI::RectangleOutline> line = ring->Owner().Add<MirelUI::RectangleOutline>();
    line->SetColor(m_Color);
    line->SetSize(kWidth);
    line->SetType(MirelUI::OutlineType::Outer);
  }
  Rect place = control->GetRectTransform().RectIn(Owner());
  bool isRound = control->Get<MirelUI::CapsuleGraphic>() || control->Get<MirelUI::EllipseGraphic>();
  // A round control 80 high gets 80 / 2 + 4 = 44, half of the ring's height of 88, so the ends
  // stay round.
  m_Ring->SetRadius(isRound ? place.height / 2 + kGap : 28);
  RectTransform& ring = m_Ring->GetRectTransform();
  ring.SetSizeDelta({place.width + 2 * kGap, place.height + 2 * kGap});
  m_Ring->Owner().SetLocalPosition({place.x + place.width / 2, place.y + place.height / 2, 0});
  m_Ring->Owner().SetActive(true);
}

}  // namespace MirelStore
