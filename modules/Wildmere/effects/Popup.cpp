/*
 * Shows pictures that grow, stay and shrink, from a fixed pool. Begin sets the picture up and
 * starts the growing tween; ShrinkOut starts the other. state_ decides which tween may still write
 * the scale, so a late call of the wrong one is ignored. Show leaves the picture up until it is
 * cancelled, while Pop also starts a routine that ends it after its time.
 */
#include "modules/Wildmere/effects/Popup.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/render/Material.h"
#include "modules/Wildmere/cameras/CameraController.h"
#include "modules/Wildmere/land/NatureController.h"
#include "modules/Wildmere/motion/DovideTween.h"

using namespace engine;

namespace Wildmere {

// Keeps the scale just above zero, so that the object's transform can still be inverted.
static void SetScale(SceneObject& object, float scale) { object.SetLocalScale(std::max(0.0001f, scale)); }

void Popup::OnCreate() {
  rend_ = Get<MeshRenderer>();
  // Kept for pictures without a mesh of their own, as Begin may put another one in its place.
  orgMesh_ = rend_->SharedMesh();
  rend_->SetEnabled(false);
}

void Popup::Begin(const Object& follow, const Vector3& p, float delay, float speed, float maxScale,
                  const TextureRef& tex, const MeshRef& mesh) {
  rend_->SetEnabled(true);
  rend_->OwnMaterial().SetMainTexture(tex);
  offset_ = p;
  SetScale(Owner(), 0);
  follow_ = follow;
  tex_ = tex;
  maxScale_ = maxScale;
  showing_ = true;
  speed_ = speed;
  rend_->SetSharedMesh(mesh ? mesh : orgMesh_);
  cancelFlag_ = false;
  // Set before the tween starts, since PopInUpdate gives up in any other state.
  state_ = State::Showing;
  fromScale_ = 0;
  DovideTween::Start({this, &Popup::PopInUpdate}, speed, PopInCurve, delay);
}
void Popup::Show(const Object& follow, const Vector3& p, float delay, float speed, float maxScale,
                 const TextureRef& tex, const MeshRef& mesh) {
  // Marks a picture that stays. A DelayCO left from an earlier Pop then does not shrink it when
  // its time runs out.
  poping_ = false;
  Begin(follow, p, delay, speed, maxScale, tex, mesh);
}
void Popup::Pop(const Object& follow, const Vector3& p, float delay, float duration, float speed,
                float maxScale, const TextureRef& tex, const MeshRef& mesh) {
  Begin(follow, p, delay, speed, maxScale, tex, mesh);
  poping_ = true;
  // The delay is added so that the duration counts from the start of the growing: delay 0.5 and
  // duration 2 end after 2.5 seconds.
  StartRoutine(DelayCO(delay + duration));
}

// Calls that belong to an earlier picture do nothing.
bool Popup::PopInUpdate(float progress) {
  if (state_ != State::Showing) return true;
  // With a largest scale of 2, a progress of 0.25 gives 0.5.
  SetScale(Owner(), fromScale_ + Clamp01(progress) * (maxScale_ - fromScale_));
  // The end is recognised by exactly 1, so the tween has to deliver that value.
  if (progress == 1) {
    state_ = State::Idle;
    cancelFlag_ = false;
  }
  return false;
}

void Popup::ShrinkOut() {
  // Starts from the present size, so a picture stopped while it grows does not jump. The new state
  // also silences the growing tween.
  fromScale_ = Owner().LocalScale().x;
  state_ = State::Hiding;
  DovideTween::Start({this, &Popup::PopOutUpdate}, speed_, PopOutCurve, 0.0f);
}
bool Popup::PopOutUpdate(float progress) {
  if (state_ != State::Hiding) return true;
  // From 1.5, a progress of 0.4 leaves 0.9.
  SetScale(Owner(), fromScale_ * (1 - Clamp01(progress)));
  if (progress == 1) {
    rend_->SetEnabled(false);
    // An empty follow_ keeps RemoveAll from counting a popup that is already gone.
    follow_ = nullptr;
    showing_ = poping_ = cancelFlag_ = false;
    state_ = State::Idle;
  }
  return false;
}

Routine Popup::DelayCO(float lifetime) {
  for (float t = 0; t < lifetime; t += Time::DeltaTime()) {
    co_await EndOfFrame();
    // A cancelled picture shrinks at once instead of waiting for its time.
    if (!cancelFlag_) continue;
    ShrinkOut();
    co_return;
  }
  // Only a popped picture at rest is shrunk here; one that is already shrinking is left to its
  // tween.
  if (!poping_ || state_ != State::Idle) co_return;
  cancelFlag_ = true;
  ShrinkOut();
}

// Faces the camera. Dreams come nearer to it, so that nothing hides them.
void Popup::OnLateFrame() {
  const Vector3 eye = CameraController::Instance()->MainCamera().Owner().Position();
  if (follow_) {
    Vector3 at = follow_->Position() + offset_;
    // Moves up to 1.5 towards the eye, less when it is near: at distance 2 it is 1.5 * 0.4 = 0.6,
    // from 5 on the full 1.5.
    if (!poping_) at += Owner().Forward() * (1.5f * std::min(Distance(eye, at) / 5, 1.0f));
    Owner().SetPosition(at);
  }
  Owner().LookAt(eye);
  // Pictures that stay have no routine, so their cancelling is noticed here. The state is checked
  // so that the shrinking starts once and not in each frame.
  if (!poping_ && cancelFlag_ && state_ != State::Hiding) ShrinkOut();
  if (NatureController::Instance()->ViewMode == NatureViewMode::OverView) rend_->SetEnabled(false);
}

// --- All of them

void PopupPool::OnStart() {
  for (int i = 0; i < MaxPopups; ++i) popups_.push_back(Instantiate(Template, &Owner()));
}
// Goes round the pool, so the popup used longest ago comes next, even if it still shows something.
// The pool must not be empty, as the remainder divides by its size.
Popup& PopupPool::Next() { return *popups_[popupI = (popupI + 1) % popups_.size()]; }

void PopupPool::Pop(const Popup::Object& follow, const Vector3& pos, const Popup::TextureRef& tex,
                    float delay, float duration, float speed, float scale, const Popup::MeshRef& model) {
  Next().Pop(follow, pos, delay, duration, speed, scale, tex, model);
}
Ref<Popup> PopupPool::Show(const Popup::Object& follow, const Vector3& pos, const Popup::TextureRef& tex,
                           float delay, float speed, float scale, const Popup::MeshRef& model) {
  Popup& next = Next();
  next.Show(follow, pos, delay, speed, scale, tex, model);
  // The popup still belongs to the pool and may carry another picture once the round comes back to
  // it.
  return &next;
}

// Hides every popup that follows this object and tells whether there was one. Popups that follow
// nothing are passed over, so a null argument matches none.
bool PopupPool::RemoveAll(const Popup::Object& transform) {
  bool any = false;
  for (const Ref<Popup>& popup : popups_)
    if (popup->Follow() && popup->Follow() == transform) {
      popup->Hide();
      any = true;
    }
  return any;
}
bool PopupPool::AnyShowsTexture(const Popup::TextureRef& tex) const {
  return std::ranges::any_of(
      popups_, [&tex](const Ref<Popup>& popup) { return popup->Showing() && popup->Tex() == tex; });
}

}  // namespace Wildmere
