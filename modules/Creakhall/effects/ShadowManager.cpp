/*
 * Lends flat shadows from a pool and, late in each frame, places and sizes those in use. The
 * manager keeps ownership, so a borrower holds a bare pointer that may later serve another object.
 * A shadow goes back to the pool when its Tick returns false, which happens once its target is
 * cleared or inactive. OwnShadow therefore checks whose shadow it holds before using it again,
 * while SimpleShadow needs no pool and follows one object by itself.
 */
#include "modules/Creakhall/effects/ShadowManager.h"

#include "engine/core/Time.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Creakhall {

// A flat picture or thing has an extent of 0, which yields 0 here instead of a division by zero.
static float Share(float part, float whole) { return whole == 0 ? 0 : part / whole; }

// --- One shadow

Shadow::Shadow(Ref<SceneObject> shadow) : shadow_(std::move(shadow)) {
  // Measured at scale 1, the size can later be divided into a wanted one: a picture 2 wide under a
  // thing 3 wide gets scale 1.5.
  shadow_->SetLocalScale(1);
  pictureSize_ = shadow_->GetBelow<Renderer>(Inactive::kInclude)->WorldBounds().Size();
}

void Shadow::Setup(SceneObject& target, const Vector3& size) {
  target_ = &target;
  size_ = size;
  renderers_.clear();
  isLocked_ = isFreeing_ = false;
  shadow_->SetActive(true);
  shadow_->SetLocalScale({Share(size.x, pictureSize_.x), 1, Share(size.z, pictureSize_.z)});
}

void Shadow::SetMaterial(const Ref<Material>& material) {
  if (material) shadow_->GetBelow<Renderer>()->SetSharedMaterial(material);
}

void Shadow::FollowRendererBounds(Renderers renderers) {
  renderers_ = renderers.empty() ? target_->GetAllBelow<Renderer>() : std::move(renderers);
}

// Tick then grows it from nothing. The height is kept because Tick changes only x and z.
void Shadow::ResetScale() { shadow_->SetLocalScale({0, shadow_->LocalScale().y, 0}); }

void Shadow::Destroy() {
  shadow_->SetActive(false);
  target_ = nullptr;
}

void Shadow::DestroyWithAnimation() {
  // The shrinking shadow stays here even if its target moves on. If the target becomes inactive,
  // Tick ends it at once.
  lastPlace_ = target_ ? target_->Position() : shadow_->Position();
  isFreeing_ = true;
}

Vector3 Shadow::Size() const {
  if (renderers_.empty()) return size_;
  Bounds all = renderers_[0]->WorldBounds();
  for (const Ref<Renderer>& renderer : renderers_)
    if (renderer) all.Encapsulate(renderer->WorldBounds());
  return all.Size();
}

// Below its floor a thing has no shadow; high above it a small one.
Vector3 Shadow::Place(float& share) const {
  Vector3 place = isFreeing_ ? lastPlace_ : target_->Position();
  if (!isLocked_) return place;
  const float above = place.y - plane_;
  // At 0.05 below the plane half the size is left, and from 0.1 below nothing.
  if (above < 0) share = 1 + std::max(above / 0.1f, -1.0f);
  // Full size up to 1 above the plane, 0.55 of it at 2, and a tenth from 3 upwards.
  share *= 1 - 0.9f * Clamp01((above - 1) * 0.5f);
  return {place.x, plane_, place.z};
}

bool Shadow::Tick() {
  if (!target_ || !target_->IsActive()) return Destroy(), false;
  float share = 1;
  shadow_->SetPosition(Place(share));
  Vector3 scale = shadow_->LocalScale();
  if (isFreeing_) {
    scale = Lerp(scale, Vector3(), 20 * Time::DeltaTime());
    shadow_->SetLocalScale(scale);
    // The easing only comes near zero, so a small length counts as gone. Destroy clears the
    // target, and the next Tick returns false.
    if (scale.Length() < 0.01f) Destroy();
    return true;
  }
  const Vector3 size = Size() * share;
  const float soon = 10 * Time::DeltaTime();
  scale.x = Lerp(scale.x, Share(size.x, pictureSize_.x), soon);
  scale.z = Lerp(scale.z, Share(size.z, pictureSize_.z), soon);
  shadow_->SetLocalScale(scale);
  return true;
}

// --- All of them

void ShadowManager::ShadowShapeInfo::Fields(FieldVisitor& f) {
  f("shadowShape", shadowShape), f("material", material);
}

void ShadowManager::Fields(FieldVisitor& f) {
  f("shadowTemplate", shadowTemplate), f("shadowShapes", shadowShapes);
  f("setStartingLockPosition", setStartingLockPosition);
  f("startingLockPositionY", startingLockPositionY);
}

Shadow* ShadowManager::GetShadow() {
  // The pool grows only when it is empty, so it never holds more shadows than were once in use
  // together.
  if (_shadowPool.empty())
    _shadowPool.push_back(std::make_unique<Shadow>(Instantiate(shadowTemplate, &Owner())));
  _activeShadows.push_back(std::move(_shadowPool.back()));
  _shadowPool.pop_back();
  return _activeShadows.back().get();
}

Shadow* ShadowManager::DoShadowFor(SceneObject& object, const Vector3& size, ShadowShapeEnum shape) {
  const Ref<ShadowManager>& manager = Instance();
  if (!manager) return nullptr;
  Shadow* shadow = manager->GetShadow();
  shadow->Setup(object, size);
  for (const ShadowShapeInfo& info : manager->shadowShapes)
    if (info.shadowShape == shape) shadow->SetMaterial(info.material);
  // This is only a starting height; the caller may lock another one afterwards.
  if (manager->setStartingLockPosition) shadow->LockShadowPlane(manager->startingLockPositionY);
  return shadow;
}

void ShadowManager::OnLateFrame() {
  // Going backwards, an erased entry shifts only those already visited.
  for (size_t i = _activeShadows.size(); i-- > 0;) {
    if (_activeShadows[i]->Tick()) continue;
    _shadowPool.push_back(std::move(_activeShadows[i]));
    _activeShadows.erase(_activeShadows.begin() + static_cast<long>(i));
  }
}

// --- By hand

void SimpleShadow::OnStart() {
  place_ = Owner().Position();
  scale_ = Owner().LocalScale();
  rotation_ = Owner().Rotation();
  renderer_ = target->GetBelow<Renderer>();
  if (renderer_) size_ = renderer_->WorldBounds().Size();
}

void SimpleShadow::OnLateFrame() {
  Owner().SetPosition({target->Position().x, place_.y, target->Position().z});
  Owner().SetRotation(rotation_);
  if (!renderer_) return;
  const Vector3 size = renderer_->WorldBounds().Size();
  // A thing that grows from 2 to 3 wide makes its shadow 1.5 times its first width.
  Owner().SetLocalScale({Share(size.x, size_.x) * scale_.x, scale_.y, Share(size.z, size_.z) * scale_.z});
}

// --- For things that come and go

void OwnShadow::Tick(SceneObject& object, const Vector3& size, float plane) {
  if (shadow_ && !shadow_->IsOf(object)) shadow_ = nullptr;  // it was given back while the thing was away
  if (shadow_ || !object.IsActive() || size.Length() < 0.01f) return;
  shadow_ = ShadowManager::DoShadowFor(object, size);
  if (shadow_) {
    shadow_->LockShadowPlane(plane);
    // Setup has already given it full size, so without this it would appear at once instead of
    // growing.
    shadow_->ResetScale();
  }
  object_ = &object;
}

void OwnShadow::Drop() {
  // The shadow may serve another object by now, or be shrinking already; then it is only
  // forgotten.
  if (shadow_ && shadow_->IsOf(*object_)) shadow_->DestroyWithAnimation();
  shadow_ = nullptr;
}

}  // namespace Creakhall
