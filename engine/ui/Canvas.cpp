/*
 * Fits canvases to the screen or a camera, has their trees updated and passes the draws on.
 * Enabled canvases keep themselves in one list, which the layout phase goes through in UpdateAll()
 * and the drawing functions go through afterwards. Only a root canvas is fitted, updated and
 * drawn; one below it takes its camera, pixel size and, unless overridden, its sorting order from
 * above. Changes to the objects mark the trees of the canvases around them, to be dealt with at
 * the next update.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>

#include "engine/render/Display.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Frame.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/CanvasTree.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/UiLayout.h"

namespace engine {

namespace {
// The enabled ones, in the order in which they were enabled; among overlays of equal sorting order
// this is also the drawing order.
std::vector<Canvas*> canvases;

Canvas* EnabledOn(const SceneObject& object) {
  const Type* type = &TypeOf<Canvas>();
  // Compares the exact type, so a class derived from Canvas would not be found, and the cast needs
  // no check.
  for (Component* component : object.Components())
    if (&component->GetType() == type && component->Enabled()) return static_cast<Canvas*>(component);
  return nullptr;
}
}  // namespace

Canvas::Canvas() : tree_(std::make_unique<CanvasTree>()) {}
Canvas::~Canvas() = default;

void Canvas::Fields(FieldVisitor& f) {
  f("m_RenderMode", m_RenderMode);
  f("m_Camera", m_Camera);
  f("m_PlaneDistance", m_PlaneDistance);
  f("m_ScaleFactor", m_ScaleFactor);
  f("m_ReferencePixelsPerUnit", m_ReferencePixelsPerUnit);
  f("m_Stencil", m_Stencil);
  f("m_SortingOrder", m_SortingOrder);
  f("m_OverrideSorting", m_OverrideSorting);
  f("m_PixelPerfect", m_PixelPerfect);
  f("m_OverridePixelPerfect", m_OverridePixelPerfect);
  f("m_Topmost", m_Topmost);
}

void Canvas::OnLoaded() {
  tree_->MarkChanged();
  FitToScreen();
}

void Canvas::OnEnable() {
  canvases.push_back(this);
  FitToScreen();
  MarkTreeChanged(Owner());
}

void Canvas::OnDisable() {
  std::erase(canvases, this);
  MarkTreeChanged(Owner());
}

void Canvas::OnParentChanged() {
  tree_->MarkChanged();
  FitToScreen();
}

// --- Its place among others

Canvas* Canvas::Of(const SceneObject& object) {
  // Starts with the object itself, so a canvas is found from its own object; Above() starts at the
  // parent instead.
  for (const SceneObject* at = &object; at; at = at->Parent())
    if (Canvas* canvas = EnabledOn(*at)) return canvas;
  return nullptr;
}

Canvas* Canvas::Above() const { return Owner().Parent() ? Of(*Owner().Parent()) : nullptr; }

const Canvas& Canvas::Root() const {
  const Canvas* root = this;
  while (const Canvas* above = root->Above()) root = above;
  return *root;
}

const std::vector<Canvas*>& Canvas::All() { return canvases; }

void Canvas::MarkTreeChanged(const SceneObject& object) {
  if (RectTransform* rect = RectTransform::Of(&object)) rect->ForgetParts();
  // Marks every enabled canvas on the way up, not just the nearest, because the root's tree is the
  // one that is updated.
  for (const SceneObject* at = &object; at; at = at->Parent())
    if (Canvas* canvas = EnabledOn(*at)) canvas->tree_->MarkChanged();
}

void Canvas::RedrawAll() {
  for (const Ref<Graphic>& graphic : GetAllBelow<Graphic>()) graphic->MarkMaterialDirty();
}

int Canvas::SortingOrder() const {
  // Climbs until a canvas overrides or has none above it; a root thus uses its own order whether
  // or not it overrides.
  const Canvas* above = m_OverrideSorting ? nullptr : Above();
  return above ? above->SortingOrder() : m_SortingOrder;
}
void Canvas::SetSortingOrder(int order) { m_SortingOrder = order; }
void Canvas::SetOverrideSorting(bool override) { m_OverrideSorting = override; }

bool Canvas::PixelPerfect() const {
  const Canvas* above = m_OverridePixelPerfect ? nullptr : Above();
  return above ? above->PixelPerfect() : m_PixelPerfect;
}
void Canvas::SetPixelPerfect(bool perfect) {
  // exchange() returns the old value, so setting the same one again redraws nothing.
  if (std::exchange(m_PixelPerfect, perfect) != perfect) RedrawAll();
}
void Canvas::SetOverridePixelPerfect(bool override) {
  if (std::exchange(m_OverridePixelPerfect, override) != override) RedrawAll();
}

// --- Its place on the screen

void Canvas::SetRenderMode(CanvasMode mode) {
  m_RenderMode = mode;
  FitToScreen();
}
void Canvas::SetCamera(Ref<Camera> camera) {
  m_Camera = std::move(camera);
  FitToScreen();
}
void Canvas::SetPlaneDistance(float distance) {
  m_PlaneDistance = distance;
  FitToScreen();
}
void Canvas::SetScaleFactor(float factor) {
  // The factor divides the canvas's size in Stand(), so 0 and less become 1. An enabled scaler
  // puts its own factor in place of this one in FitToScreen().
  ApplyScale(factor > 0 ? factor : 1);
  FitToScreen();
}
void Canvas::ApplyScale(float factor) {
  if (std::exchange(m_ScaleFactor, factor) == factor) return;
  // Glyphs are drawn as fine as the pixels.
  for (const Ref<Graphic>& graphic : GetAllBelow<Graphic>()) graphic->MarkGeometryDirty();
}

Camera* Canvas::EventCamera() const {
  const Canvas& root = Root();
  if (root.m_RenderMode == CanvasMode::kOverlay) return nullptr;
  // In camera mode a missing camera stays missing; only a world canvas without one falls back to
  // the main camera.
  if (root.m_Camera || root.m_RenderMode == CanvasMode::kCamera) return root.m_Camera.Get();
  return Camera::Main().Get();
}

Rect Canvas::PixelRect() const {
  const Canvas& root = Root();
  if (root.m_RenderMode != CanvasMode::kOverlay && root.m_Camera)
    return {0, 0, static_cast<float>(root.m_Camera->PixelWidth()),
            static_cast<float>(root.m_Camera->PixelHeight())};
  Vector2 size = Display::Size();
  return {0, 0, size.x, size.y};
}

void Canvas::FitToScreen() {
  // A canvas in the world keeps the place that its object has, and one below another is placed by
  // its parents.
  if (!IsRoot() || m_RenderMode == CanvasMode::kWorld || !IsActiveAndEnabled()) return;
  Vector2 pixels = PixelRect().Size();
  // Has to come before Stand(), which divides by the scale factor.
  if (Ref<CanvasScaler> scaler = Get<CanvasScaler>(); scaler && scaler->Enabled())
    ApplyScale(scaler->FactorFor(pixels));
  if (m_RenderMode == CanvasMode::kCamera && m_Camera) {
    Vector3 low = m_Camera->ViewportToWorld({0, 0, m_PlaneDistance}),
            high = m_Camera->ViewportToWorld({1, 1, m_PlaneDistance});
    // The height of the camera's view at the plane's distance; over the pixels it gives the size
    // of one. A view 10 units high with 1000 pixels makes 0.01.
    float height = Distance(low, m_Camera->ViewportToWorld({0, 1, m_PlaneDistance}));
    Stand((low + high) * 0.5f, m_Camera->Owner().Rotation(), height / pixels.y, pixels);
  } else {
    // One unit per pixel with the bottom left corner at the origin: 1920 x 1080 has its middle at
    // (960, 540). Camera mode without a camera ends up here, too.
    Stand(Vector3(pixels * 0.5f), {}, 1, pixels);
  }
}

// `unit`: how large a pixel is in the world.
void Canvas::Stand(const Vector3& middle, const Quaternion& rotation, float unit, Vector2 pixels) {
  SceneObject& object = Owner();
  RectTransform& rect = GetRectTransform();
  rect.SetAnchors({0, 0}, {0, 0});
  rect.SetPivot({0.5f, 0.5f});
  // At a factor of 2, 1920 x 1080 pixels become 960 x 540 units, and the doubled scale below makes
  // up for it.
  rect.SetSizeDelta(pixels / m_ScaleFactor);
  // This runs at every layout, so the transform is only set where it differs.
  if (!(object.Position() == middle)) object.SetPosition(middle);
  if (!(object.Rotation() == rotation)) object.SetRotation(rotation);
  float scale = unit * m_ScaleFactor;
  Vector3 above = object.Parent() ? object.Parent()->LossyScale() : Vector3(1, 1, 1);
  // Takes out the parents' scale: for 0.02 in the world under a parent of 2, the local scale is
  // 0.01. A parent scale of 0 gives 0 instead of a division by zero.
  auto share = [&](float whole) { return whole == 0 ? 0 : scale / whole; };
  Vector3 local(share(above.x), share(above.y), share(above.z));
  if (!(object.LocalScale() == local)) object.SetLocalScale(local);
}

void Canvas::FitAll() {
  // Goes by index, so the loop stays valid if the list grows or shrinks meanwhile.
  for (size_t i = 0; i < canvases.size(); ++i) canvases[i]->FitToScreen();
}

void Canvas::UpdateAll() {
  // The order matters: fitting sets the sizes that layout works with, and the trees then take up
  // what layout has placed.
  FitAll();
  UiLayout::Run();
  for (size_t i = 0; i < canvases.size(); ++i)
    if (canvases[i]->IsRoot()) canvases[i]->tree_->Update(*canvases[i]);
}

// --- Drawing

bool Canvas::IsOverScreen() const {
  return m_RenderMode == CanvasMode::kOverlay || (m_RenderMode == CanvasMode::kCamera && !m_Camera);
}

void Canvas::AddDraws(std::vector<DrawItem>& items) const {
  size_t first = items.size();
  tree_->AddDraws(items);
  // Places all of the tree's items by the canvas's own matrix; items that the list held before are
  // left alone.
  for (size_t i = first; i < items.size(); ++i) items[i].matrix = Owner().LocalToWorld();
}

// The flag is a template parameter so that each of the two overlays is a plain function without
// arguments to bind.
template <bool topmost>
static void DrawOverScreen(DrawList& list) {
  std::vector<DrawItem> items;
  for (const Canvas* canvas : canvases)
    if (canvas->IsRoot() && canvas->IsOverScreen() && canvas->Topmost() == topmost) canvas->AddDraws(items);
  // Stable, so that items of equal order keep the order of their canvas and tree.
  std::stable_sort(items.begin(), items.end(),
                   [](const DrawItem& a, const DrawItem& b) { return a.order < b.order; });
  for (DrawItem& item : items) list.Add(std::move(item));
}

static void DrawBeforeCamera(DrawList& list, const Camera& camera) {
  if (Frame::Current() != Phase::kDraw)
    Canvas::UpdateAll();  // somebody wants a picture in the middle of a frame
  std::vector<DrawItem> items;
  for (const Canvas* canvas : canvases) {
    if (!canvas->IsRoot() || canvas->IsOverScreen()) continue;
    // Each layer is one bit of the mask: layer 5 needs bit 32.
    if (!(camera.cullingMask & (1u << canvas->Owner().Layer()))) continue;
    // A world canvas shows in every camera whose mask has its layer, one in camera mode only in
    // its own.
    if (canvas->RenderMode() == CanvasMode::kWorld || canvas->GetCamera() == &camera) canvas->AddDraws(items);
  }
  for (DrawItem& item : items) list.Add(std::move(item));
}

static bool StartCanvases() {
  Frame::Add(Phase::kLayout, &Canvas::UpdateAll);
  Graphics::AddOverlay(0, &DrawOverScreen<false>);
  Graphics::AddOverlay(Graphics::kTopmost, &DrawOverScreen<true>);
  Camera::Collecting().Add(&DrawBeforeCamera);
  return true;
}
// Initialising this constant is what hooks the canvases into the frame, the overlays and the
// cameras; nothing reads its value.
[[maybe_unused]] static const bool started = StartCanvases();

}  // namespace engine
