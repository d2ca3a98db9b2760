/*
 * Computes what a camera sees and draws it. Enabled cameras stand in one shared list, which All
 * sorts by depth. The conversions between world, viewport and screen rest on ViewMatrix,
 * ProjectionMatrix and PixelArea, which are worked out anew at each call. Render runs the hooks
 * before culling, lets Collect fill and sort draws_, then clears the target and paints between the
 * two drawing hooks.
 */
#include "engine/render/Camera.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Display.h"
#include "engine/render/Drawing.h"
#include "engine/render/Frustum.h"
#include "engine/render/Renderer.h"

namespace engine {

// OnEnable and OnDisable keep this list, so it holds plain pointers without owning the cameras.
static std::vector<Camera*> enabled;

void Camera::Fields(FieldVisitor& f) {
  f("m_Orthographic", orthographic);
  f("m_OrthographicSize", orthographicSize);
  f("m_FieldOfView", fieldOfView);
  f("m_NearPlane", nearPlane);
  f("m_FarPlane", farPlane);
  f("m_Depth", depth);
  f("m_CullingMask", cullingMask);
  f("m_ClearMode", clearMode);
  f("m_BackgroundColor", backgroundColor);
  f("m_OverCanvases", overCanvases);
  f("m_Viewport", viewport);
  f("m_Target", target_);
}

void Camera::OnEnable() { enabled.push_back(this); }
void Camera::OnDisable() { std::erase(enabled, this); }

const std::vector<Camera*>& Camera::All() {
  auto before = [](const Camera* a, const Camera* b) { return a->depth < b->depth; };
  // Depths can change at any time, so the order is checked at each call. Cameras of equal depth
  // keep their order. Callers get the list itself: enabling or disabling a camera while going
  // through it upsets their iterators.
  if (!std::is_sorted(enabled.begin(), enabled.end(), before))
    std::stable_sort(enabled.begin(), enabled.end(), before);
  return enabled;
}

Ref<Camera> Camera::Main() {
  for (Camera* camera : enabled)
    if (!camera->Destroyed() && camera->Owner().HasTag("MainCamera")) return camera;
  return nullptr;
}

Event<Camera*>& Camera::BeforeAnyCull() {
  static Event<Camera*> event;
  return event;
}

Event<DrawList&, const Camera&>& Camera::Collecting() {
  static Event<DrawList&, const Camera&> event;
  return event;
}

// --- Matrices

Rect Camera::PixelArea() const {
  // The viewport holds shares of the target: x 0.5 and width 0.5 on 800 by 600 pixels give an area
  // from 400, 400 wide.
  Vector2 size = target_
                     ? Vector2(static_cast<float>(target_->Width()), static_cast<float>(target_->Height()))
                     : Display::Size();
  return {viewport.x * size.x, viewport.y * size.y, viewport.width * size.x, viewport.height * size.y};
}

int Camera::PixelWidth() const { return RoundToInt(PixelArea().width); }
int Camera::PixelHeight() const { return RoundToInt(PixelArea().height); }

float Camera::Aspect() const {
  if (aspect_ > 0) return aspect_;
  Rect area = PixelArea();
  return area.height > 0 ? area.width / area.height : 1;
}

Matrix4 Camera::ViewMatrix() const {
  Matrix4 turn;
  // The camera looks along its own +z, while the projection expects what is ahead at negative z.
  // The owner's scale is left out, so it doesn't distort the picture.
  turn.At(2, 2) = -1;
  return turn * Matrix4::Compose(Owner().Position(), Owner().Rotation(), {1, 1, 1}).Inverse();
}

Matrix4 Camera::ProjectionMatrix() const {
  if (ownProjection_) return projection_;
  // Things that lie exactly on the near or the far plane are still seen.
  float margin = (farPlane - nearPlane) * 1e-5f;
  // Here the near plane is scaled rather than moved by the margin: with near 0.01 and far 2000 the
  // margin is about 0.02 and would put the plane behind the eye.
  if (!orthographic)
    return Matrix4::Perspective(fieldOfView, Aspect(), nearPlane * 0.999f, farPlane + margin);
  // orthographicSize is half the height: 5 shows 10 units from bottom to top.
  float height = orthographicSize, width = height * Aspect();
  return Matrix4::Ortho(-width, width, -height, height, nearPlane - margin, farPlane + margin);
}

void Camera::SetProjectionMatrix(const Matrix4& projection) {
  projection_ = projection;
  ownProjection_ = true;
}

// --- Points

Vector3 Camera::WorldToViewport(const Vector3& world) const {
  Vector3 seen = ViewMatrix().Point(world);
  Vector3 flat = ProjectionMatrix().Project(seen);
  // z is the distance ahead of the camera in world units, not a depth value; ViewportToWorld
  // expects the same. Zero or less means beside or behind the camera.
  return {flat.x / 2 + 0.5f, flat.y / 2 + 0.5f, -seen.z};
}

Vector3 Camera::ViewportToWorld(const Vector3& at) const {
  // The x and y at this depth that the projection brings there: two equations.
  Matrix4 p = ProjectionMatrix();
  // The projection divides by its fourth row, so flat = (row i · v) / (row 3 · v). Multiplied out,
  // with z known, this leaves a·x + b·y = c for each of the two rows, solved below by
  // determinants. It therefore also works with a projection that was set from outside.
  float flat[2] = {at.x * 2 - 1, at.y * 2 - 1}, z = -at.z, a[2], b[2], c[2];
  for (int i = 0; i < 2; ++i) {
    a[i] = p.At(i, 0) - flat[i] * p.At(3, 0);
    b[i] = p.At(i, 1) - flat[i] * p.At(3, 1);
    c[i] = flat[i] * (p.At(3, 2) * z + p.At(3, 3)) - p.At(i, 2) * z - p.At(i, 3);
  }
  float determinant = a[0] * b[1] - a[1] * b[0];
  // A projection that flattens x or y has no single answer.
  if (determinant == 0) return Owner().Position();
  Vector3 seen((c[0] * b[1] - c[1] * b[0]) / determinant, (a[0] * c[1] - a[1] * c[0]) / determinant, z);
  return ViewMatrix().Inverse().Point(seen);
}

Vector3 Camera::WorldToScreen(const Vector3& world) const {
  Rect area = PixelArea();
  Vector3 at = WorldToViewport(world);
  return {area.x + at.x * area.width, area.y + at.y * area.height, at.z};
}

Vector3 Camera::ScreenToWorld(const Vector3& screen) const {
  Rect area = PixelArea();
  return ViewportToWorld({(screen.x - area.x) / area.width, (screen.y - area.y) / area.height, screen.z});
}

Ray Camera::ViewportRay(Vector2 at) const {
  // Starts on the near plane and not at the camera, as orthographic rays run side by side and
  // share no origin.
  Vector3 from = ViewportToWorld({at.x, at.y, nearPlane});
  return {from, (ViewportToWorld({at.x, at.y, farPlane}) - from).Normalized()};
}

Ray Camera::ScreenRay(Vector2 screen) const {
  Rect area = PixelArea();
  return ViewportRay({(screen.x - area.x) / area.width, (screen.y - area.y) / area.height});
}

bool Camera::Sees(const Bounds& bounds) const {
  return Frustum(ProjectionMatrix() * ViewMatrix()).Touches(bounds);
}

void Camera::CopyFrom(const Camera& other) {
  orthographic = other.orthographic;
  orthographicSize = other.orthographicSize;
  fieldOfView = other.fieldOfView;
  nearPlane = other.nearPlane;
  farPlane = other.farPlane;
  depth = other.depth;
  cullingMask = other.cullingMask;
  clearMode = other.clearMode;
  overCanvases = other.overCanvases;
  backgroundColor = other.backgroundColor;
  viewport = other.viewport;
  replacement = other.replacement;
  replacedLayers = other.replacedLayers;
  target_ = other.target_;
  aspect_ = other.aspect_;
  ownProjection_ = other.ownProjection_;
  projection_ = other.projection_;
  // Place and rotation come along, but not the owner's scale, nor the hooks around culling and
  // drawing.
  Owner().SetPosition(other.Owner().Position());
  Owner().SetRotation(other.Owner().Rotation());
}

// --- Drawing

void Camera::Collect() {
  draws_.Clear();
  draws_.view = ViewMatrix();
  Frustum frustum(ProjectionMatrix() * draws_.view);
  // A copy, so that the list may change while renderers are asked for their bounds and draws.
  for (Renderer* renderer : std::vector<Renderer*>(Renderer::All())) {
    if (renderer->Destroyed()) continue;  // in this frame
    if (!(cullingMask & (1u << renderer->Owner().Layer())) || !frustum.Touches(renderer->WorldBounds()))
      continue;
    renderer->seenInFrame_ = Time::FrameCount();
    // Set anew for each renderer before it submits: outside the replaced layers it keeps its own
    // shaders.
    draws_.keepShaders = !(replacedLayers & (1u << renderer->Owner().Layer()));
    renderer->Submit(draws_, *this);
  }
  draws_.keepShaders = false;
  // What hooks and single draws add must be in before the sort, so that it is ordered along with
  // the rest.
  Collecting()(draws_, *this);
  Drawing::AddOnce(draws_, *this);
  draws_.Sort();
}

void Camera::Render() {
  Ref<Camera> self = this;  // a hook may destroy it
  BeforeAnyCull()(this);
  beforeCull(this);
  // The reference turns null when a hook has destroyed the camera; from here on its members are
  // used again.
  if (!self) return;
  Collect();
  Drawing::Note(OwnerName(), draws_);

  Viewpoint at;
  at.view = draws_.view;
  at.projection = ProjectionMatrix();
  at.target = target_ ? target_.Get() : Display::Screen();
  at.viewport = PixelArea();
  at.replacement = replacement;
  if (clearMode != ClearMode::kNothing)
    Painter::Clear(at, clearMode == ClearMode::kColor ? &backgroundColor : nullptr);
  // Lasts to the end of the method, so both drawing hooks run inside it.
  Drawing::Scope scope(at);
  beforeDraw(this);
  Painter::Draw(at, draws_);
  draws_.Clear();
  afterDraw(this);
}

}  // namespace engine
