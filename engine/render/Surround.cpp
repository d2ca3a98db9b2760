/*
 * Fills the bars that a picture leaves free in the window with a blurred stretch of the colours at
 * its nearest edge. Draw finds the bars' direction, makes four small textures to fit it and fills
 * one bar after the other. Each Fill copies a strip of the picture down through those textures and
 * stretches the last one over the bar. Both bars go through the same textures, so one Fill has to
 * end before the next begins.
 */
#include "engine/render/Surround.h"

#include <algorithm>
#include <cmath>

#include "engine/render/Gpu.h"

namespace engine {

static constexpr float kEdge = 1 / 16.0f;  // of the picture's shorter side

static void Copy(const RenderTexture& from, const Rect& part, GLuint target, const Rect& place) {
  const auto whole = [](float value) { return static_cast<GLint>(value); };
  from.BindForReading();
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, target);
  glBlitFramebuffer(whole(part.x), whole(part.y), whole(part.XMax()), whole(part.YMax()), whole(place.x),
                    whole(place.y), whole(place.XMax()), whole(place.YMax()), GL_COLOR_BUFFER_BIT, GL_LINEAR);
}

static Rect WholeOf(const Texture& texture) {
  return {0, 0, static_cast<float>(texture.Width()), static_cast<float>(texture.Height())};
}

// The sizes are 8 x 192, 2 x 48, 1 x 12 and 1 x 3 for upright bars, and turned round for the
// others. They are made again only when the direction changes or after Forget.
void Surround::Make(bool isUpright) {
  if (steps_[0] && (steps_[0]->Width() < steps_[0]->Height()) == isUpright) return;
  int across = 8, along = 192;
  for (Ref<RenderTexture>& step : steps_) {
    step = isUpright ? MakeAsset<RenderTexture>(across, along, false)
                     : MakeAsset<RenderTexture>(along, across, false);
    across = std::max(1, across / 4);
    along /= 4;
  }
}

// In steps: at once, most of its pixels would be left out, and the colours would flicker.
void Surround::Fill(const RenderTexture& picture, const Rect& edge, const Rect& beside) {
  const RenderTexture* from = &picture;
  Rect part = edge;
  for (const Ref<RenderTexture>& step : steps_) {
    Copy(*from, part, step->Framebuffer(), WholeOf(*step));
    from = step.Get();
    part = WholeOf(*step);
  }
  // Framebuffer 0 is the window's, and it stays bound for drawing afterwards.
  Copy(*from, part, 0, beside);
}

void Surround::Draw(const RenderTexture& picture, const Rect& area, Vector2 window) {
  const Rect whole = WholeOf(picture);
  const bool isUpright = area.width < window.x;
  Make(isUpright);
  if (isUpright) {
    // At least one pixel: a picture 10 wide would give floor(0.625) = 0, an empty strip.
    const float edge = std::max(1.0f, std::floor(whole.width * kEdge));
    Fill(picture, {0, 0, edge, whole.height}, {0, 0, area.x, window.y});
    Fill(picture, {whole.width - edge, 0, edge, whole.height},
         {area.XMax(), 0, window.x - area.XMax(), window.y});
  } else {
    const float edge = std::max(1.0f, std::floor(whole.height * kEdge));
    Fill(picture, {0, 0, whole.width, edge}, {0, 0, window.x, area.y});
    Fill(picture, {0, whole.height - edge, whole.width, edge},
         {0, area.YMax(), window.x, window.y - area.YMax()});
  }
}

}  // namespace engine
