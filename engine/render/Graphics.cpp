/*
 * Gathers draws that no renderer owns and runs the drawing of a frame. Draw and DrawMesh queue
 * items, which cameras fetch through AddOnce and which DrawFrame drops at its end; overlays stay
 * registered and are asked again in each frame. Immediate draws skip the queue and go to the
 * innermost viewpoint, or to the screen when there is none. All of this shares one State, whose
 * viewpoint stack is fed by Drawing::Scope as well as by BeginTarget, so the two must be closed in
 * the reverse order of opening.
 */
#include "engine/render/Graphics.h"

#include <algorithm>

#include "engine/render/Camera.h"
#include "engine/render/Display.h"
#include "engine/render/Drawing.h"
#include "engine/render/Forgotten.h"
#include "engine/render/Gpu.h"
#include "engine/render/ScreenPicture.h"
#include "engine/render/Shader.h"
#include "engine/render/TrailRenderer.h"
#include "engine/scene/Frame.h"

namespace engine {

namespace {

// Without a camera the draw is for all that see the layer. The pointer is just compared with the
// camera that is drawing, not followed.
struct OnceDraw {
  DrawItem item;
  int layer;
  const Camera* camera;
};
struct OverlayEntry {
  int order;
  Graphics::Overlay draw;
};

// Overlays are kept sorted by order. Each entry in targets belongs to one BeginTarget and has a
// viewpoint of its own, while a Scope adds a viewpoint alone.
struct State {
  std::vector<OnceDraw> once;
  std::vector<OverlayEntry> overlays;
  std::vector<Viewpoint> viewpoints;  // the innermost last
  std::vector<Ref<RenderTexture>> targets;
  bool keepText = false;
  std::string text;
};
State& Now() {
  static State& state = *new State;  // holds assets, which must not go after the statics that they use
  return state;
}

// Whether the first camera covers the whole screen with its colour.
bool ClearsScreen(const std::vector<Ref<Camera>>& cameras) {
  // The first camera without a target decides; those that draw into textures are passed over.
  for (const Ref<Camera>& camera : cameras)
    if (camera && !camera->Target())
      return camera->clearMode == ClearMode::kColor && camera->viewport == Rect{0, 0, 1, 1};
  return false;
}

void DrawCameras(const std::vector<Ref<Camera>>& cameras, bool overCanvases) {
  for (const Ref<Camera>& camera : cameras) {
    // Caught for each camera by itself, so that one that fails doesn't take the others' pictures
    // with it.
    try {
      if (camera && camera->overCanvases == overCanvases && camera->IsActiveAndEnabled()) camera->Render();
    } catch (...) {
      ReportException(camera.Get());
    }
  }
}

void DrawOverScreen(const char* title, const DrawList& list) {
  RenderTexture* screen = Display::Screen();
  if (list.Items().empty()) return;
  // Noted before the screen is checked, so that the text is complete without a display too.
  Drawing::Note(title, list);
  if (!screen) return;
  Viewpoint at = Viewpoint::Pixels(*screen);
  Painter::Clear(at, nullptr);
  Painter::Draw(at, list);
}

void DrawOverlays(bool topmost) {
  // Works on a copy, because an overlay may add or remove overlays while it is called, which would
  // upset a loop over the list itself.
  std::vector<OverlayEntry> overlays = Now().overlays;
  DrawList list;
  list.inPixels = true;
  for (const OverlayEntry& overlay : overlays) {
    // With kTopmost at 100, order 99 is drawn in the first round and order 100 in the second.
    if (topmost != (overlay.order >= Graphics::kTopmost)) continue;
    try {
      overlay.draw(list);
    } catch (...) {
      ReportException(nullptr);
    }
  }
  DrawOverScreen("overlay", list);
}

void DrawFrame() {
  // Cleared at the start and not at the end, so that DrawsToText can be asked until the next frame
  // is drawn.
  Now().text.clear();
  ScreenPicture::Begin();
  // A list of its own, so that cameras made or destroyed while one renders don't disturb the two
  // rounds below.
  std::vector<Ref<Camera>> cameras;
  for (const Ref<Camera> camera : Camera::All())
    if (camera) cameras.push_back(camera);  // else it was destroyed in this frame
  RenderTexture* screen = Display::Screen();
  // Between two scenes nobody looks: the last picture stays for that moment.
  if (screen && !cameras.empty() && !ClearsScreen(cameras)) {
    Color black(0, 0, 0, 1);
    Painter::Clear(Viewpoint::Pixels(*screen), &black);
  }
  // The order makes the layers: cameras, overlays below kTopmost, cameras over canvases, topmost
  // overlays.
  DrawCameras(cameras, false);
  DrawOverlays(false);
  DrawCameras(cameras, true);
  DrawOverlays(true);
  // Must wait until both rounds of cameras are done, as each camera looks through the whole queue.
  Now().once.clear();
  // Without a graphics processor the pictures take the app's own memory.
  size_t gpuMemory = GpuIsSoftware() ? 64 << 20 : 512 << 20;
  Texture::FitGpuMemory(gpuMemory);
  Shader::GiveBackMemory();
}

void DrawAt(const Viewpoint& at, DrawItem item) {
  DrawList list;
  list.view = at.view;
  list.Add(std::move(item));
  Painter::Draw(at, list);
}

// What immediate draws in pixels go to.
bool CurrentTarget(Viewpoint& at) {
  State& s = Now();
  // A viewpoint without a target gives false rather than falling back to the screen, and then the
  // caller's viewpoint is left as it was.
  const RenderTexture* target = s.viewpoints.empty() ? Display::Screen() : s.viewpoints.back().target;
  if (target) at = Viewpoint::Pixels(*target);
  return target != nullptr;
}

}  // namespace

void StartRendering() {
  StartForgetting();
  Frame::Add(Phase::kEffects, &TrailRenderer::RunAll);
  Frame::Add(Phase::kDraw, &DrawFrame);
  Frame::Add(Phase::kPresent, &Display::Present);
}

// --- What the other files of this folder ask

Drawing::Scope::Scope(Viewpoint at) { Now().viewpoints.push_back(std::move(at)); }
// Takes off whatever is last, so scopes must end in the reverse order of their making.
Drawing::Scope::~Scope() { Now().viewpoints.pop_back(); }

void Drawing::AddOnce(DrawList& list, const Camera& camera) {
  for (const OnceDraw& draw : Now().once)
    if ((!draw.camera || draw.camera == &camera) && (camera.cullingMask & (1u << draw.layer)))
      list.Add(draw.item);
}

void Drawing::Note(const std::string& title, const DrawList& list) {
  if (Now().keepText) Now().text += title + ":\n" + list.ToText();
}

// --- Graphics

void Graphics::AddOverlay(int order, Overlay draw) {
  // Removed first, so a function is in the list once at most, and adding it again moves it to the
  // new order.
  RemoveOverlay(draw);
  std::vector<OverlayEntry>& all = Now().overlays;
  // Goes before the first larger order, hence behind its equals: a new 10 among 0, 10, 20 lands
  // just before the 20.
  auto after = std::find_if(all.begin(), all.end(), [&](const OverlayEntry& o) { return o.order > order; });
  all.insert(after, {order, draw});
}

void Graphics::RemoveOverlay(Overlay draw) {
  std::erase_if(Now().overlays, [&](const OverlayEntry& o) { return o.draw == draw; });
}

void Graphics::Draw(DrawItem item, int layer, Camera* camera) {
  // The layer is clamped because AddOnce shifts a 32 bit mask by it, which is undefined from 32
  // on.
  Now().once.push_back({std::move(item), Clamp(layer, 0, 31), camera});
}

void Graphics::DrawMesh(const Ref<Mesh>& mesh, const Matrix4& place, const Ref<Material>& material, int layer,
                        Camera* camera, int submesh, const PropertyBlock* block) {
  DrawItem item;
  item.mesh = mesh;
  item.matrix = place;
  item.material = material;
  item.submesh = submesh;
  // Copied, as the item is drawn later, when the caller's block may have changed or gone. An empty
  // block is left out.
  if (block && !block->Empty()) item.block = std::make_shared<const PropertyBlock>(*block);
  Draw(std::move(item), layer, camera);
}

void Graphics::DrawNow(const Ref<Mesh>& mesh, const Matrix4& place, const Ref<Material>& material, int pass) {
  Viewpoint at;
  // Inside a camera or target its own matrices are used as they are; outside, the mesh is placed
  // in pixels of the screen, or dropped without a display.
  if (!Now().viewpoints.empty())
    at = Now().viewpoints.back();
  else if (!CurrentTarget(at))
    return;
  DrawItem item;
  item.mesh = mesh;
  item.matrix = place;
  item.material = material;
  item.pass = pass;
  DrawAt(at, std::move(item));
}

void Graphics::DrawNowInPixels(const Ref<Mesh>& mesh, const Ref<Material>& material, int pass) {
  Viewpoint at;
  if (!CurrentTarget(at)) return;
  DrawItem item;
  item.mesh = mesh;
  item.material = material;
  item.pass = pass;
  DrawAt(at, std::move(item));
}

void Graphics::DrawNowInPixels(const DrawList& list) { DrawOverScreen("immediate", list); }

// The target must not be null, as its size is read at once. The Ref is kept until EndTarget.
void Graphics::BeginTarget(const Ref<RenderTexture>& target) {
  Now().targets.push_back(target);
  Now().viewpoints.push_back(Viewpoint::Pixels(*target));
}

void Graphics::EndTarget() {
  // One call too many does nothing, so it can't take away a viewpoint that a Scope has put there.
  if (Now().targets.empty()) return;
  Now().viewpoints.pop_back();
  Now().targets.pop_back();
}

void Graphics::Blit(const Ref<Texture>& source, const Ref<RenderTexture>& target,
                    const Ref<Material>& material) {
  const RenderTexture* to = target ? target.Get() : Display::Screen();
  if (!to || !source) return;
  static Ref<Material>& copy = *new Ref<Material>(MakeAsset<Material>("Copy"));
  DrawItem item;
  // The quad is as large as the target in pixels, so the source is stretched to fill it whatever
  // its own size.
  item.mesh = Mesh::Quad(static_cast<float>(to->Width()), static_cast<float>(to->Height()), {0, 0});
  item.material = material ? material : copy;
  item.texture = source;
  DrawAt(Viewpoint::Pixels(*to), std::move(item));
}

Ref<Texture> Graphics::CaptureScreen() {
  RenderTexture* screen = Display::Screen();
  if (!screen) return nullptr;
  // Must come before Read, since frames may be left undrawn until a capture asks for them.
  ScreenPicture::Show();
  return screen->Read();
}

void Graphics::DrawOnlyForCaptures(bool only) { ScreenPicture::DrawOnDemand(only); }
void Graphics::KeepDrawsAsText(bool keep) { Now().keepText = keep; }
const std::string& Graphics::DrawsToText() { return Now().text; }
int Graphics::DrawCalls() { return Painter::CallCount(); }

}  // namespace engine
