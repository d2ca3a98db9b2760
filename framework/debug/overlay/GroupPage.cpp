// Lists objects: each can be switched off, and followed by the small picture.
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "engine/scene/Layers.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;

namespace MirelDebug {

// Draws a row for each reference that still has its object; the count in the heading takes in the
// others too. The columns ask for at least 32 + 250 + 200 + 120 = 602 points.
void DevUI::DefaultDrawGroupPage(DevUIPage& page) {
  if (!page.ContextGroup) return Gui::Label("Invalid page group; list of objects destroyed.");
  if (page.ContextGroup->empty()) return Gui::Label("No objects in page group.");
  const GuiSize on{.width = 32}, name{.minWidth = 250}, position{.width = 200}, layer{.width = 120};
  Gui::BeginHorizontal();
  Gui::Label("On", on);
  Gui::Label(Format("Name ({0} total objects)", page.ContextGroup->size()), name);
  Gui::Label("Position", position);
  Gui::Label("Layer", layer);
  Gui::EndHorizontal();
  const Color tint = Gui::tint;
  for (const Ref<SceneObject>& object : *page.ContextGroup) {
    if (!object) continue;
    // Grey goes by IsActive, the toggle by ActiveSelf, so the two need not agree.
    Gui::tint = object->IsActive() ? Color::White() : Color(0.5f, 0.5f, 0.5f);
    Gui::BeginHorizontal();
    bool isActive = Gui::Toggle(object->ActiveSelf(), "", on);
    if (isActive != object->ActiveSelf()) object->SetActive(isActive);
    Gui::Label(object->Name(), name);
    Vector3 at = object->Position();
    Gui::Label(Format("({0:F2}, {1:F2}, {2:F2})", at.x, at.y, at.z), position);
    Gui::Label(Layers::Name(object->Layer()), layer);
    Gui::EndHorizontal();
    Gui::tint = Color::White();
    Ref<DevUI> devUI = Current();
    if (!devUI) continue;
    const GuiStyle& line = devUI->m_ConsoleView.LineStyle();
    bool wasTarget = devUI->m_DebugCamera.Target == object;
    // Lies over the row just closed, so LastRect must be read before anything else is drawn.
    // LookAt is called only on a change, with null when the row is switched off.
    bool isTarget = Gui::Toggle(Gui::LastRect(), wasTarget, "", &line);
    if (isTarget != wasTarget) LookAt(isTarget ? object : nullptr);
  }
  // The tint is shared with other drawing, so the one found on entry is put back.
  Gui::tint = tint;
}

}  // namespace MirelDebug
