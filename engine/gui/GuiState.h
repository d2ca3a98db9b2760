#pragma once
// What the files of this folder share while the passes run.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/gui/Gui.h"
#include "engine/gui/GuiPainter.h"
#include "engine/text/TextEdit.h"

namespace engine {

// Whose controls are drawn: a component's or a window's. Pixels count from the top left of the screen.
struct GuiHost {
  int id = 0;
  int window = 0;  // its own number when it is one
  int depth = 0;
  std::vector<std::unique_ptr<GuiBlock>> areas;  // the first is the whole screen or window
  size_t nextArea = 0;
  std::map<std::string, int> controls;  // how many of each kind there were in this pass
  bool called = false;                  // in this frame
};

struct GuiWindow {
  Rect rect;  // in points
  Rect pixels;
  Vector2 moved, need;
  std::string title;
  Action content;
  const GuiStyle* style = nullptr;
  Ref<GuiSkin> skin;
  Color tint;
  bool enabled = true;
  float scale = 1;
  int order = 0;        // higher ones lie over lower ones
  bool called = false;  // in this pass
};

struct GuiScroll {
  int id = 0;
  Rect area;
  Vector2 at, most;
};

struct GuiState {
  GuiEvent event = GuiEvent::kLayout;
  Vector2 mouse, mouseDelta;  // pixels from the top left
  Vector2 wheel;
  KeyStroke stroke;
  std::string typed;

  Ref<GuiSkin> skin;
  float scale = 1;
  int hot = 0;    // the control that a finger holds
  int focus = 0;  // the one that takes what is typed
  TextEdit edit;
  int windowUnderMouse = 0;

  struct Scope {
    Vector2 origin;  // pixels
    Rect clip;
  };
  std::vector<Scope> scopes;
  std::vector<GuiBlock*> groups;
  std::vector<GuiScroll> scrolls;
  Rect lastRect;
  GuiHost* host = nullptr;
  std::map<int, GuiHost> hosts;
  std::map<int, GuiWindow> windows;  // by their host's number
  std::map<int, Vector2> scrolled;   // where scroll views were moved to, until they ask
  GuiPainter painter;

  static GuiState& Now();

  Rect ToPixels(const Rect& rect) const;
  void Push(const Rect& pixels, Vector2 origin);  // a scope that shows no more than the one around it
  GuiBlock& NextBlock();
  void BeginHost(GuiHost& host, const Rect& pixels);
  void EndHost(Vector2 size, bool grows);
  void RunWindows();
  void RunWindow(int id, GuiWindow& window);
  static int WindowNumber(int id) { return ~id; }  // components have the others
};

// The part of the layout for a text in a style.
Rect PlaceText(const std::string& text, const GuiStyle& style, const GuiSize& size);

inline GuiState& Now() { return GuiState::Now(); }

}  // namespace engine
