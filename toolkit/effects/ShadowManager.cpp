/*
 * Keeps a shadow under each thing that asks for one, either a flat picture or a volume drawn with
 * stencil materials. The manager takes a shadow from its pool, sets it up for its target and ticks
 * it late in each frame; one whose tick returns false goes back to the pool. Shadows keep their
 * address as they move between the lists, but a returned one may soon serve another thing, so a
 * holder must check whose it is before using it.
 */
#include "toolkit/effects/ShadowManager.h"

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "engine/scene/World.h"

using namespace engine;

namespace Toolkit {

// A picture without extent along an axis gets scale 0 there instead of a division by zero.
static float Share(float part, float whole) { return whole == 0 ? 0 : part / whole; }

// --- One shadow

Shadow::Shadow(Ref<SceneObject> shadow, bool isVolume) : shadow_(std::move(shadow)), isVolume_(isVolume) {
  renderer_ = shadow_->GetBelow<Renderer>(Inactive::kInclude);
  if (auto* flat = dynamic_cast<MeshRenderer*>(renderer_.Get())) ownLook_.mesh = flat->SharedMesh();
  if (auto* picture = dynamic_cast<SpriteRenderer*>(renderer_.Get())) ownLook_.sprite = picture->GetSprite();
  ownMaterials_ = renderer_->SharedMaterials();
  // Volumes are drawn by DrawVolume with the manager's materials, so their own renderer stays off.
  if (isVolume_) renderer_->SetEnabled(false);
}

void Shadow::SetLook(const ShadowLook& look) {
  if (auto* picture = dynamic_cast<SpriteRenderer*>(renderer_.Get()))
    picture->SetSprite(look.sprite ? look.sprite : ownLook_.sprite);
  // A pooled shadow may still wear its last look, so its own materials come back before the new
  // one is laid over them. The mesh goes last because SetMesh measures the finished picture.
  renderer_->SetSharedMaterials(ownMaterials_);
  SetMaterial(look.material);
  SetMesh(look.mesh ? look.mesh : ownLook_.mesh);
}

void Shadow::SetMesh(const Ref<Mesh>& mesh) {
  if (auto* flat = dynamic_cast<MeshRenderer*>(renderer_.Get())) flat->SetSharedMesh(mesh);
  // Measured unturned and at scale 1, so that pictureSize_ is the bare size that later scales are
  // divided by: a picture 2 wide for a thing 3 wide gets scale 1.5.
  shadow_->SetRotation({});
  shadow_->SetLocalScale(1);
  pictureSize_ = renderer_->WorldBounds().Size();
  SetShadowScale(size_);
}

void Shadow::SetMaterial(const Ref<Material>& material) {
  if (material) renderer_->SetSharedMaterials({material});
}

void Shadow::Setup(SceneObject& target, const Vector3& size, const ShadowLook& look) {
  target_ = &target;
  planeObject_ = nullptr;
  offset_ = {};
  correction_ = {1, 1, 1};
  scaleFactor_ = 1;
  appearTime_ = -1;
  renderers_.clear();
  isLocked_ = isFreeing_ = followsRotation_ = false;
  shadow_->SetActive(true);
  // Must be set before SetLook, which ends by scaling the picture to size_.
  size_ = size;
  SetLook(look);
}

void Shadow::SetShadowScale(const Vector3& size) {
  size_ = size;
  const float high = isVolume_ ? Share(size.y, pictureSize_.y) : 1;
  shadow_->SetLocalScale({Share(size.x, pictureSize_.x), high, Share(size.z, pictureSize_.z)});
}

void Shadow::LockShadowPlane(float height, float disappearLength, bool forceLocking) {
  if (isVolume_ && !forceLocking) return;
  plane_ = height;
  disappearLength_ = disappearLength;
  isLocked_ = true;
}

void Shadow::FollowRotation(bool follows, bool staysUpright) {
  followsRotation_ = follows;
  staysUpright_ = staysUpright;
}

void Shadow::FollowRendererBounds(Renderers renderers) {
  // An empty list means all renderers below the target, so Setup must have run first.
  renderers_ = renderers.empty() ? target_->GetAllBelow<Renderer>() : std::move(renderers);
}

void Shadow::AnimateShadowAppear(float seconds) {
  // Tick divides by this, so it may not be 0.
  appearSeconds_ = std::max(seconds, 0.001f);
  appearTime_ = 0;
}

// Tick then grows it from nothing to its size.
void Shadow::ResetScale() { shadow_->SetLocalScale({0, shadow_->LocalScale().y, 0}); }

void Shadow::Destroy() {
  shadow_->SetActive(false);
  // Without a target the next Tick returns false, and only then does the manager take the shadow
  // back into its pool.
  target_ = nullptr;
  isFreeing_ = false;
}

void Shadow::DestroyWithAnimation(const Vector3& offset, float speed) {
  freeingTarget_ = shadow_->Position() + offset;
  freeingSpeed_ = speed;
  isFreeing_ = true;
}

Vector3 Shadow::Size() const {
  if (renderers_.empty()) return size_;
  Bounds all = renderers_[0]->WorldBounds();
  for (const Ref<Renderer>& renderer : renderers_)
    if (renderer) all.Encapsulate(renderer->WorldBounds());
  // The correction applies to measured bounds only; a size given by hand is used as it is.
  return Scale(all.Size(), correction_);
}

// Below its floor a thing has no shadow; high above it a small one.
Vector3 Shadow::Place(float& share) const {
  Vector3 place = target_->Position();
  if (isVolume_) place.y -= 0.4f * size_.y;  // most of it hangs below the target
  if (!isLocked_) return place + offset_;
  const float plane = planeObject_ ? planeObject_->Position().y : plane_, above = place.y - plane;
  // With a disappearLength_ of 1, a thing 0.25 below the plane keeps 0.75 of its shadow, and from
  // 1 below it has none.
  if (above < 0) share = 1 + std::max(above / disappearLength_, -1.0f);
  // Full size up to 1 above the plane, 0.55 at 2, and a tenth from 3 upwards.
  share *= 1 - 0.9f * Clamp01((above - 1) * 0.5f);
  return Vector3(place.x, plane, place.z) + offset_;
}

bool Shadow::TickFreeing() {
  const float soon = Clamp01(freeingSpeed_ * Time::DeltaTime());
  const Vector3 scale = Lerp(shadow_->LocalScale(), Vector3(), soon);
  shadow_->SetPosition(Lerp(shadow_->Position(), freeingTarget_, soon));
  shadow_->SetLocalScale(scale);
  // Each tick takes a part of what is left, so the scale nears 0 without an end of its own; this
  // limit ends it. The shadow is returned to the pool one tick later, when its target is found
  // gone.
  if (scale.Length() < 0.01f) Destroy();
  return true;
}

bool Shadow::Tick() {
  if (isFreeing_) return TickFreeing();
  if (!target_ || !target_->IsActive()) return Destroy(), false;
  float share = scaleFactor_;
  // Place also changes the share, so it has to run before the size is worked out.
  shadow_->SetPosition(Place(share));
  if (appearTime_ >= 0) {
    appearTime_ += Time::DeltaTime();
    share *= Clamp01(appearTime_ / appearSeconds_);
    if (appearTime_ > appearSeconds_) appearTime_ = -1;
  }
  Vector3 scale = shadow_->LocalScale();
  const Vector3 size = Size() * share;
  const float soon = 10 * Time::DeltaTime();
  // Goes a sixth of the way in a frame of 1/60 s, which smooths jumps in size. The height isn't
  // touched here; SetShadowScale sets it.
  scale.x = Lerp(scale.x, Share(size.x, pictureSize_.x), soon);
  scale.z = Lerp(scale.z, Share(size.z, pictureSize_.z), soon);
  shadow_->SetLocalScale(scale);
  if (followsRotation_) {
    Vector3 degrees = target_->EulerAngles();
    shadow_->SetEulerAngles(staysUpright_ ? Vector3(0, degrees.y, 0) : degrees);
  }
  return true;
}

void Shadow::DrawVolume(const Ref<Material>& material) const {
  const auto* volume = dynamic_cast<MeshRenderer*>(renderer_.Get());
  // A destroyed shadow stays in the active list until its next tick; being inactive, it isn't
  // drawn meanwhile.
  if (volume && shadow_->IsActive())
    Graphics::DrawMesh(volume->SharedMesh(), volume->Owner().LocalToWorld(), material, shadow_->Layer());
}

// --- All of them

void ShadowManager::ShadowShapeInfo::Fields(FieldVisitor& f) {
  f("shadowShape", shadowShape), f("mesh", mesh), f("sprite", sprite), f("material", material);
}

void ShadowManager::Fields(FieldVisitor& f) {
  f("shadowTemplate", shadowTemplate), f("shadowShapes", shadowShapes);
  f("setStartingLockPosition", setStartingLockPosition);
  f("startingLockPositionY", startingLockPositionY), f("useStencilShadows", useStencilShadows);
  f("splitStencilPasses", splitStencilPasses), f("stencilShadowMaterial", stencilShadowMaterial);
  f("stencilShadowStartPassMaterial", stencilShadowStartPassMaterial);
  f("stencilShadowEndPassMaterial", stencilShadowEndPassMaterial);
}

Shadow* ShadowManager::GetShadow() {
  // The pool is filled on demand. Whether a shadow is a volume is settled when it is made and
  // stays so through later uses.
  if (shadowPool_.empty())
    shadowPool_.push_back(std::make_unique<Shadow>(Instantiate(shadowTemplate, &Owner()), useStencilShadows));
  activeShadows_.push_back(std::move(shadowPool_.back()));
  shadowPool_.pop_back();
  return activeShadows_.back().get();
}

Shadow* ShadowManager::DoShadowFor(SceneObject& object, const Vector3& size, ShadowShapeEnum shape) {
  const Ref<ShadowManager>& manager = Instance();
  if (!manager) return nullptr;
  const auto look = std::ranges::find(manager->shadowShapes, shape, &ShadowShapeInfo::shadowShape);
  // A volume is four times as high as its thing and hangs 0.4 of that lower: for a thing 1 high it
  // is 4 high, moved down by 1.6.
  const float high = manager->useStencilShadows ? 4 * size.y : size.y;
  Shadow* shadow = manager->GetShadow();
  // A shape that isn't listed gets an empty look, which leaves the template's own. Setup clears
  // the lock, so locking has to follow it.
  shadow->Setup(object, {size.x, high, size.z}, look == manager->shadowShapes.end() ? ShadowLook() : *look);
  if (manager->setStartingLockPosition) shadow->LockShadowPlane(manager->startingLockPositionY);
  return shadow;
}

void ShadowManager::FinishFreeingAnimations() {
  if (const Ref<ShadowManager>& manager = Instance())
    for (const auto& shadow : manager->activeShadows_) shadow->FinishFreeing();
}

void ShadowManager::ToggleShadowRendering() {
  renderShadows_ = !renderShadows_;
  // Includes inactive ones, so that pooled shadows come back in the right state. Volumes stay off
  // either way.
  for (const Ref<Renderer>& shadow : GetAllBelow<Renderer>(Inactive::kInclude))
    shadow->SetEnabled(renderShadows_ && !useStencilShadows);
}

void ShadowManager::DrawVolumes() const {
  for (const auto& shadow : activeShadows_) {
    // With split passes, each volume gets its start and end pass before the next one begins.
    shadow->DrawVolume(splitStencilPasses ? stencilShadowStartPassMaterial : stencilShadowMaterial);
    if (splitStencilPasses) shadow->DrawVolume(stencilShadowEndPassMaterial);
  }
}

void ShadowManager::OnLateFrame() {
  if (!renderShadows_) return;
  // Runs backwards, because erasing moves only the later ones, which have had their tick. Volumes
  // are drawn afterwards, at this frame's places.
  for (size_t i = activeShadows_.size(); i-- > 0;) {
    if (activeShadows_[i]->Tick()) continue;
    shadowPool_.push_back(std::move(activeShadows_[i]));
    activeShadows_.erase(activeShadows_.begin() + static_cast<long>(i));
  }
  if (useStencilShadows) DrawVolumes();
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
  // Scales by growth since the start: bounds that go from 2 to 3 wide make the shadow 1.5 times as
  // wide. Its height and rotation stay as they were.
  Owner().SetLocalScale({Share(size.x, size_.x) * scale_.x, scale_.y, Share(size.z, size_.z) * scale_.z});
}

// --- For things that come and go

void OwnShadow::Tick(SceneObject& object, const Vector3& size, float plane) {
  if (shadow_ && !shadow_->IsOf(object)) shadow_ = nullptr;  // it was given back while the thing was away
  if (shadow_) {
    shadow_->MoveShadowPlane(plane);
    return shadow_->GrowTo(size);
  }
  // Nothing is taken from the manager for a thing that is inactive or has practically no size; a
  // later tick tries again.
  if (!object.IsActive() || size.Length() < 0.01f) return;
  shadow_ = ShadowManager::DoShadowFor(object, size);
  if (shadow_) {
    shadow_->LockShadowPlane(plane);
    shadow_->ResetScale();
  }
  object_ = &object;
}

void OwnShadow::Drop() {
  // If the shadow serves another thing by now, it is only forgotten, as shrinking it would take
  // that thing's shadow away. Otherwise the manager's ticks finish the animation without this
  // holder.
  if (shadow_ && shadow_->IsOf(*object_)) shadow_->DestroyWithAnimation();
  shadow_ = nullptr;
}

}  // namespace Toolkit
