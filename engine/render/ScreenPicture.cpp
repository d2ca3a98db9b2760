/*
 * Collects a frame's clearings and draws for the screen as steps, and carries them out once the
 * picture is asked for. Begin marks the kept steps as old, Keeps tells a caller whether to hand
 * its step to Keep or to draw at once, and Show draws the steps, either whole or, through
 * ScreenParts, just the tiles that differ. They share one State, in which changed areas gather
 * until TakeChanges empties it. ScreenParts compares with what it drew last, so whatever else
 * draws on the screen must make it forget.
 */
#include "engine/render/ScreenPicture.h"

#include <GLES3/gl32.h>
#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/render/ChangedTiles.h"
#include "engine/render/Display.h"
#include "engine/render/DrawLook.h"
#include "engine/render/Gpu.h"
#include "engine/render/PictureScale.h"

namespace engine {

namespace {

using Steps = std::vector<ScreenPicture::Step>;

// Copies can't be put back there.
bool IsSampled(const RenderTexture& target) {
  // OpenGL answers for the framebuffer that is bound, so the target is bound first, and it stays
  // bound.
  GLint samples = 0;
  glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
  glGetIntegerv(GL_SAMPLES, &samples);
  return samples > 1;
}

// To the same place: as a draw of its own, which others of the same picture can follow.
void Draw(RenderTexture& from, const Viewpoint& at, const std::vector<TileArea>& parts) {
  // Made at the first call and used again by each later one, which is why the mesh is emptied
  // before it is filled.
  static Ref<Mesh>& mesh = *new Ref<Mesh>(MakeAsset<Mesh>());
  static Ref<Material>& material = *new Ref<Material>(MakeAsset<Material>("Copy Pixels"));
  mesh->Clear();
  for (const TileArea& part : parts) {
    constexpr int kTile = TileTurn::kTile;
    const auto left = static_cast<float>(part.left * kTile), bottom = static_cast<float>(part.bottom * kTile);
    // Areas count in tiles, and the last column and row can reach past the picture, so they are
    // cut at its edge.
    const float right = std::min(static_cast<float>(part.right * kTile), at.viewport.XMax());
    const float top = std::min(static_cast<float>(part.top * kTile), at.viewport.YMax());
    const auto first = static_cast<uint32_t>(mesh->positions.size());
    mesh->positions.insert(mesh->positions.end(),
                           {{left, bottom}, {left, top}, {right, top}, {right, bottom}});
    for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh->triangles[0].push_back(first + corner);
  }
  mesh->Changed();
  DrawItem item;
  item.mesh = mesh;
  item.material = material;
  item.texture = &from;
  Painter::DrawNow(at, {item});
}

// Of the same kind. Memory is copied faster than pixels are drawn.
void Copy(RenderTexture& from, const RenderTexture& to, const std::vector<TileArea>& parts) {
  // Looked up once. Without the extension the pointer stays null and each call draws the parts
  // instead.
  static const auto copy = reinterpret_cast<PFNGLCOPYIMAGESUBDATAPROC>(
      SDL_GL_ExtensionSupported("GL_EXT_copy_image") ? SDL_GL_GetProcAddress("glCopyImageSubDataEXT")
                                                     : nullptr);
  if (!copy) return Draw(from, Viewpoint::Pixels(to), parts);
  constexpr int kTile = TileTurn::kTile;
  const GLuint source = from.GpuTexture(), target = to.GpuTexture();
  for (const TileArea& part : parts) {
    const int left = part.left * kTile, right = std::min(part.right * kTile, to.Width());
    const int bottom = part.bottom * kTile, top = std::min(part.top * kTile, to.Height());
    copy(source, GL_TEXTURE_2D, 0, left, bottom, 0, target, GL_TEXTURE_2D, 0, left, bottom, 0, right - left,
         top - bottom, 1);
  }
}

void DrawAll(const Steps& steps) {
  for (const ScreenPicture::Step& step : steps)
    if (step.clears)
      Painter::ClearNow(step.at, step.clearsColor ? &step.color : nullptr);
    else
      Painter::DrawNow(step.at, step.items);
}

// The screen, of which only what has changed is drawn again.
class ScreenParts {
 public:
  void Forget() {
    tiles_.Forget();
    movesLittle_ = false;
  }

  // Says what has changed.
  const std::vector<TileArea>& Show(const Steps& steps, RenderTexture& screen) {
    // Another texture holds none of the tiles that were compared before. The exchange stores the
    // new id and hands back the old one for the comparison.
    if (screen.InstanceId() != std::exchange(screenId_, screen.InstanceId())) Forget();
    tiles_.Begin(screen.Width(), screen.Height());
    Look(steps);
    const ChangedTiles::Plan& plan = tiles_.Compare();
    // Comes before all drawing: the tiles get back their picture without what moves. Only color
    // was copied, so the clearing that follows is told to leave the color alone.
    if (!plan.putBack.empty()) {
      Copy(*below_, screen, plan.putBack);
      for (const TileArea& part : plan.putBack) Painter::ClearNow(Viewpoint::Pixels(screen), nullptr, &part);
    }
    // The copy must be taken between the two draws: after what lies below is complete, and before
    // what moves is drawn over it.
    if (!plan.keep.empty()) {
      Draw(steps, plan.below);
      if (!below_ || below_->Width() != screen.Width() || below_->Height() != screen.Height())
        below_ = MakeAsset<RenderTexture>(screen.Width(), screen.Height(), false);
      Copy(screen, *below_, plan.keep);
    }
    if (plan.changed) Draw(steps, plan.above);
    // Strictly less than half: of 200 tiles, 99 changed ones count as little, 100 don't.
    movesLittle_ = 2 * plan.changed < tiles_.Columns() * tiles_.Rows();
    return plan.changes;
  }
  bool MovesLittle() const { return movesLittle_; }

 private:
  // Adds one entry for each clearing and one for each item, in the order of the steps. Draw
  // numbers them the same way, so the two must change together.
  void Look(const Steps& steps) {
    for (const ScreenPicture::Step& step : steps) {
      DrawLook look(step.at, tiles_.Columns(), tiles_.Rows());
      const PictureScale scale(step.at);
      if (step.clears) {
        // A clearing that leaves the color has a fixed look and compares equal from frame to
        // frame; otherwise a new color makes a new look.
        const uint64_t color = step.clearsColor ? DrawLook::OfBytes(1, &step.color, sizeof(Color)) : 2;
        tiles_.Add(look.AreaOf(step.at.viewport), color, false);
      }
      for (const DrawItem& item : step.items) {
        look.Read(item);
        if (item.texture && !look.area.Empty()) scale.Send(item);  // it may be needed at any time
        tiles_.Add(look.area, look.look, look.needsDepth);
      }
    }
  }

  static void Draw(const Steps& steps, const TileTurn& turn) {
    // The number of the entry that Look added: a clearing, a step of three items and another
    // clearing have the numbers 0, 1 to 3, and 4.
    uint32_t draw = 0;
    for (const ScreenPicture::Step& step : steps) {
      if (step.clears) {
        bool whole = false;
        for (const TileArea& part : turn.PartsOf(draw++, whole))
          Painter::ClearNow(step.at, step.clearsColor ? &step.color : nullptr, &part);
      }
      // Gets the number of its first item. The count then goes on by all items, drawn or not, or
      // later steps would be given the parts of others.
      Painter::DrawNow(step.at, step.items, &turn, draw);
      draw += static_cast<uint32_t>(step.items.size());
    }
  }

  int32_t screenId_ = 0;
  bool movesLittle_ = false;
  ChangedTiles tiles_;
  Ref<RenderTexture> below_;  // without what moves
};

// Needs no knowledge of the screen's size, since Draw cuts each area at the viewport.
constexpr TileArea kWhole{0, 0, 1 << 16, 1 << 16};  // of any screen

struct State {
  bool onlyOnDemand = false;
  bool isWaiting = false;  // a picture that nobody has looked at yet
  // Starts as the whole screen, so the first who takes the changes gets all of it.
  std::vector<TileArea> changes{kWhole};
  // `shown` is filled only while keepsShown is on, and holds on to the items of the last picture.
  Steps kept, shown;
  bool isOld = false;  // what is kept belongs to the frame before
  ScreenParts parts;
};
State& Now() {
  static State& state = *new State;  // holds assets, which must not go after the statics that they use
  return state;
}

bool DrawsOnlyChanges() {
  return ScreenPicture::onlyChanges == ScreenPicture::OnlyChanges::kAlways || Display::IsSlow();
}

}  // namespace

void ScreenPicture::DrawOnDemand(bool onDemand) {
  Now().onlyOnDemand = onDemand;
  // Steps kept until now are dropped, and Begin lets a new picture wait.
  Now().kept.clear();
  Begin();
}
bool ScreenPicture::DrawsOnDemand() { return Now().onlyOnDemand; }

// A frame that draws nothing, as between two scenes, leaves the picture before it.
void ScreenPicture::Begin() {
  // Only marks the steps; the next Keep drops them. If two frames pass without a Show and both
  // draw, just the steps of the second are left.
  Now().isOld = true;
  Now().isWaiting = true;
}

// Once Show has run, nothing waits any more, and later draws of the same frame go straight to the
// screen. The tiles don't know of those, so they are forgotten.
bool ScreenPicture::Keeps(const Viewpoint& at) {
  if (at.target != Display::Screen()) return false;
  if (Now().isWaiting && (Now().onlyOnDemand || DrawsOnlyChanges())) return true;
  Now().parts.Forget();
  return false;
}

void ScreenPicture::Keep(Step step) {
  if (std::exchange(Now().isOld, false)) Now().kept.clear();
  Now().kept.push_back(std::move(step));
}

void ScreenPicture::Show() {
  State& s = Now();
  // Only the first call after Begin does anything, so asking for the picture repeatedly costs
  // nothing.
  if (!std::exchange(s.isWaiting, false)) return;
  Steps steps = std::exchange(s.kept, {});
  if (!steps.empty() && steps.front().at.target != Display::Screen())
    steps.clear();  // it was resized meanwhile
  // With nothing to draw, the screen keeps its picture and no change is noted.
  if (steps.empty() && (s.onlyOnDemand || DrawsOnlyChanges())) return;
  if (keepsShown) s.shown = steps;
  // Parts need a screen texture of their own whose pixels can be copied back; a multisampled one
  // is drawn whole.
  if (DrawsOnlyChanges() && Display::Screen() && !IsSampled(*Display::Screen())) {
    const std::vector<TileArea>& changes = s.parts.Show(steps, *Display::Screen());
    // Added to those before, because several pictures may be shown before somebody takes the
    // changes.
    s.changes.insert(s.changes.end(), changes.begin(), changes.end());
    return;
  }
  // A whole draw goes past the tiles, so their memory of the screen no longer holds.
  s.parts.Forget();
  NoteChange();
  DrawAll(steps);
}

void ScreenPicture::CopyToWindow(const std::vector<TileArea>& parts) {
  Viewpoint window = Viewpoint::Pixels(*Display::Screen());
  window.inWindow = true;
  Draw(*Display::Screen(), window, parts);
}

void ScreenPicture::NoteChange() { Now().changes = {kWhole}; }
std::vector<TileArea> ScreenPicture::TakeChanges() { return std::exchange(Now().changes, {}); }
bool ScreenPicture::MovesLittle() { return Now().parts.MovesLittle(); }

// Needs keepsShown to be on before the Show in question. The steps are taken out and sent to a
// texture of the screen's size, so a second call without another Show has nothing to draw.
Ref<Texture> ScreenPicture::DrawShownWhole() {
  auto picture = MakeAsset<RenderTexture>(Display::Screen()->Width(), Display::Screen()->Height());
  Steps steps = std::exchange(Now().shown, {});
  for (Step& step : steps) step.at.target = picture.Get();
  DrawAll(steps);
  return picture->Read();
}

}  // namespace engine
