#pragma once
// What goes to the screen, kept until somebody looks. Inside this folder only.
#include <vector>

#include "engine/render/Painter.h"

namespace engine {

class ScreenPicture {
 public:
  // For frames that nobody looks at: they are drawn only when somebody asks for the picture.
  static void DrawOnDemand(bool onDemand);
  static bool DrawsOnDemand();
  // Without a graphics processor, only those parts are drawn that differ from what the screen shows.
  enum class OnlyChanges : uint8_t { kWhereItPays, kAlways };
  static inline OnlyChanges onlyChanges = OnlyChanges::kWhereItPays;

  static void Begin();  // a frame's
  // One clearing, or one list.
  struct Step {
    Viewpoint at;
    bool clears = false, clearsColor = false;
    Color color;
    std::vector<DrawItem> items;
  };
  static bool Keeps(const Viewpoint& at);  // otherwise it is drawn at once
  static void Keep(Step step);
  static void Show();
  // What of the screen has changed since the last call; all of it when the window has lost what it showed.
  static void NoteChange();
  static std::vector<TileArea> TakeChanges();
  static void CopyToWindow(const std::vector<TileArea>& parts);  // which has the same size
  static bool MovesLittle();  // less than half of the screen differs from the picture before

  // The last picture that was shown, all of it drawn anew into a texture of its own: what the screen should look
  // like. For tests; it must have been kept.
  static inline bool keepsShown = false;
  static Ref<Texture> DrawShownWhole();
};

}  // namespace engine
