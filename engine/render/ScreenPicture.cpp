#include "engine/render/ScreenPicture.h"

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
  GLint samples = 0;
  glBindFramebuffer(GL_FRAMEBUFFER, target.Framebuffer());
  glGetIntegerv(GL_SAMPLES, &samples);
  return samples > 1;
}

void Copy(const RenderTexture& from, const RenderTexture& to, const std::vector<TileArea>& parts) {
  constexpr int kTile = TileTurn::kTile;
  const GLuint target = to.Framebuffer();
  from.BindForReading();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
  glDisable(GL_SCISSOR_TEST);
  for (const TileArea& part : parts) {
    const int left = part.left * kTile, right = std::min(part.right * kTile, to.Width());
    const int bottom = part.bottom * kTile, top = std::min(part.top * kTile, to.Height());
    glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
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

  // False when nothing has changed.
  bool Show(const Steps& steps, const RenderTexture& screen) {
    if (screen.InstanceId() != std::exchange(screenId_, screen.InstanceId())) Forget();
    tiles_.Begin(screen.Width(), screen.Height());
    Look(steps);
    const ChangedTiles::Plan& plan = tiles_.Compare();
    if (!plan.putBack.empty()) {
      Copy(*below_, screen, plan.putBack);
      for (const TileArea& part : plan.putBack) Painter::ClearNow(Viewpoint::Pixels(screen), nullptr, &part);
    }
    if (!plan.keep.empty()) {
      Draw(steps, plan.below);
      if (!below_ || below_->Width() != screen.Width() || below_->Height() != screen.Height())
        below_ = MakeAsset<RenderTexture>(screen.Width(), screen.Height(), false);
      Copy(screen, *below_, plan.keep);
    }
    if (plan.changed) Draw(steps, plan.above);
    movesLittle_ = 2 * plan.changed < tiles_.Columns() * tiles_.Rows();
    return plan.changed > 0;
  }
  bool MovesLittle() const { return movesLittle_; }

 private:
  void Look(const Steps& steps) {
    for (const ScreenPicture::Step& step : steps) {
      DrawLook look(step.at, tiles_.Columns(), tiles_.Rows());
      const PictureScale scale(step.at);
      if (step.clears) {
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
    uint32_t draw = 0;
    for (const ScreenPicture::Step& step : steps) {
      if (step.clears) {
        bool whole = false;
        for (const TileArea& part : turn.PartsOf(draw++, whole))
          Painter::ClearNow(step.at, step.clearsColor ? &step.color : nullptr, &part);
      }
      Painter::DrawNow(step.at, step.items, &turn, draw);
      draw += static_cast<uint32_t>(step.items.size());
    }
  }

  int32_t screenId_ = 0;
  bool movesLittle_ = false;
  ChangedTiles tiles_;
  Ref<RenderTexture> below_;  // without what moves
};

struct State {
  bool onlyOnDemand = false;
  bool isWaiting = false;  // a picture that nobody has looked at yet
  bool hasChanged = true;  // what the screen shows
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
  Now().kept.clear();
  Begin();
}
bool ScreenPicture::DrawsOnDemand() { return Now().onlyOnDemand; }

// A frame that draws nothing, as between two scenes, leaves the picture before it.
void ScreenPicture::Begin() {
  Now().isOld = true;
  Now().isWaiting = true;
}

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
  if (!std::exchange(s.isWaiting, false)) return;
  Steps steps = std::exchange(s.kept, {});
  if (!steps.empty() && steps.front().at.target != Display::Screen())
    steps.clear();  // it was resized meanwhile
  if (steps.empty() && (s.onlyOnDemand || DrawsOnlyChanges())) return;
  if (keepsShown) s.shown = steps;
  if (DrawsOnlyChanges() && Display::Screen() && !IsSampled(*Display::Screen())) {
    s.hasChanged |= s.parts.Show(steps, *Display::Screen());
    return;
  }
  s.parts.Forget();
  s.hasChanged = true;
  DrawAll(steps);
}

void ScreenPicture::NoteChange() { Now().hasChanged = true; }
bool ScreenPicture::TakeChange() { return std::exchange(Now().hasChanged, false); }
bool ScreenPicture::MovesLittle() { return Now().parts.MovesLittle(); }

Ref<Texture> ScreenPicture::DrawShownWhole() {
  auto picture = MakeAsset<RenderTexture>(Display::Screen()->Width(), Display::Screen()->Height());
  Steps steps = std::exchange(Now().shown, {});
  for (Step& step : steps) step.at.target = picture.Get();
  DrawAll(steps);
  return picture->Read();
}

}  // namespace engine
