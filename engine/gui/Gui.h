#pragma once
// The immediate GUI, for developer panels. Components draw it in their OnGui hook, which runs several times a
// frame: once to find out what there is (kLayout), once for each thing that the user did, and once to draw
// (kRepaint). A control is a call that says what happened to it:
//
//   void Panel::OnGui() {
//     Gui::BeginArea({10, 10, 300, 200}, &Gui::Skin().box);
//     Gui::Label("Speed: " + std::to_string(speed_));
//     speed_ = Gui::Slider(speed_, 0, 10);
//     if (Gui::Button("Stop", {.width = 100})) speed_ = 0;
//     Gui::EndArea();
//   }
//
// Each control exists twice: with a rectangle, or placed by the group that it is in. Places are in GUI points
// from the top left corner of the area, x right, y down; a point is a pixel times the scale. A style of null
// is the skin's own.
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/gui/GuiLayout.h"
#include "engine/gui/GuiStyle.h"
#include "engine/input/Input.h"

namespace engine {

enum class GuiEvent : uint8_t {
  kLayout,
  kRepaint,
  kMouseDown,
  kMouseDrag,
  kMouseUp,
  kScroll,
  kKey,   // Gui::Stroke()
  kText,  // Input::TypedText()
  kUsed,  // some control took it
};

// Runs the hooks in Phase::kGui. Programs whose classes are known to content have it; harmless again.
void StartGui();

class Gui {
 public:
  // --- What happens now
  static GuiEvent Event();
  static void Use();       // nobody else shall react to it
  static Vector2 Mouse();  // in the points of this area
  static Vector2 MouseDelta();
  static const KeyStroke& Stroke();
  static bool IsMouseIn(const Rect& rect);  // and nothing lies over it
  static bool IsControlActive();            // a finger is on some control

  // --- How everything after it looks. Each component begins with the defaults.
  static GuiSkin& Skin();
  static void SetSkin(Ref<GuiSkin> skin);  // none: the default
  static inline Color tint{1, 1, 1, 1};    // times all colours; what can't be seen still takes fingers
  static inline bool enabled = true;       // whether controls react
  static float Scale();                    // pixels a point
  static void SetScale(float scale);
  static void SetDepth(int depth);  // of this component, from now on: higher ones lie over lower ones

  // --- Controls with a rectangle
  static void Label(const Rect& rect, const std::string& text, const GuiStyle* style = nullptr);
  static void Box(const Rect& rect, const std::string& text, const GuiStyle* style = nullptr);
  static void Picture(const Rect& rect, const Ref<Texture>& picture);  // none: a white area
  static bool Button(const Rect& rect, const std::string& text, const GuiStyle* style = nullptr);
  // True in every pass while it is held.
  static bool RepeatButton(const Rect& rect, const std::string& text, const GuiStyle* style = nullptr);
  static bool Toggle(const Rect& rect, bool on, const std::string& text, const GuiStyle* style = nullptr);
  static float Slider(const Rect& rect, float value, float from, float to);
  static std::string TextField(const Rect& rect, const std::string& text, const GuiStyle* style = nullptr);
  static std::string TextArea(const Rect& rect, const std::string& text, const GuiStyle* style = nullptr);
  static int SelectionGrid(const Rect& rect, int selected, const std::vector<std::string>& texts, int columns,
                           const GuiStyle* style = nullptr);

  // --- The same, placed by the layout
  static void Label(const std::string& text, const GuiSize& size = {}, const GuiStyle* style = nullptr);
  static void Box(const std::string& text, const GuiSize& size = {}, const GuiStyle* style = nullptr);
  static bool Button(const std::string& text, const GuiSize& size = {}, const GuiStyle* style = nullptr);
  static bool RepeatButton(const std::string& text, const GuiSize& size = {},
                           const GuiStyle* style = nullptr);
  static bool Toggle(bool on, const std::string& text, const GuiSize& size = {},
                     const GuiStyle* style = nullptr);
  static float Slider(float value, float from, float to, const GuiSize& size = {});
  static std::string TextField(const std::string& text, const GuiSize& size = {},
                               const GuiStyle* style = nullptr);
  static std::string TextArea(const std::string& text, const GuiSize& size = {},
                              const GuiStyle* style = nullptr);
  static int SelectionGrid(int selected, const std::vector<std::string>& texts, int columns,
                           const GuiSize& size = {}, const GuiStyle* style = nullptr);
  static void Space(float points);
  static void FlexibleSpace();
  // A place for a control with a rectangle.
  static Rect Reserve(float width, float height, const GuiStyle* style = nullptr);
  static Rect LastRect();  // of the last control or group that the layout placed

  // --- Groups. Every one that begins ends in the same call of the hook.
  // Without a style there is nothing behind it.
  static void BeginArea(const Rect& rect, const GuiStyle* style = nullptr);
  static void EndArea();
  static void BeginHorizontal(const GuiStyle* style = nullptr, const GuiSize& size = {});
  static void EndHorizontal();
  static void BeginVertical(const GuiStyle* style = nullptr, const GuiSize& size = {});
  static void EndVertical();
  static Vector2 BeginScroll(Vector2 scroll, const GuiSize& size = {});  // gives where it stands now
  static void EndScroll();
  // Cuts off what is outside; places inside count from the rectangle's corner. For controls with rectangles.
  static void BeginClip(const Rect& rect);
  static void EndClip();

  // A window lies over everything that is no window; a touch brings it to the front. The content is drawn
  // after the component's own hook, and the window grows when it needs more room. Gives the rectangle of now.
  static Rect Window(int id, const Rect& rect, const std::string& title, Action content,
                     const GuiStyle* style = nullptr);
  static void DragWindow();  // inside a window: whatever no control took moves it

  // --- For controls of one's own
  static int NewControl(const char* kind);  // the same number in every pass
  static void Draw(const Rect& rect, const std::string& text, const GuiStyle& style, const GuiLook& look);
  static Vector2 ToScreen(Vector2 point);  // pixels from the top left
  static void DrawPending();               // before one draws at once with Graphics, over what is there
};

}  // namespace engine
