/*
 * Shows a layout as a set of sprites that move by themselves and hop when poked. OnCreate makes an
 * object for each layer and hangs riders on their carriers; OnFrame then poses each part from the
 * clock, so its motion needs no state of its own. Only a hop has some: poked counts its seconds
 * and is below 0 at rest, Poke starts it and PoseHop ends it. Touches come in through the
 * dispatcher, which knows the picture between OnEnable and OnDisable. Parts point into the
 * layout's list of layers, which must therefore stay as it is while they live.
 */
#include "toolkit/pictures/LivingPicture.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "framework/play/sounds/AudioManager.h"
#include "framework/play/touch/TouchDispatcher.h"

using namespace engine;

namespace Pictures {

static constexpr float kHopSeconds = 0.7f;

void Layer::Fields(FieldVisitor& f) {
  f("picture", picture), f("name", name), f("at", at), f("depth", depth), f("pivot", pivot), f("size", size),
      f("move", move);
  f("with", with), f("amount", amount), f("period", period), f("phase", phase);
}

void LivingPicture::Fields(FieldVisitor& f) {
  f("m_Layout", m_Layout), f("m_PokeSound", m_PokeSound), f("m_CanBePoked", m_CanBePoked);
  f("m_SortingOrder", m_SortingOrder);
}

// --- Building

LivingPicture::Part* LivingPicture::PartOf(const std::string& layer) {
  // Of several layers with one name, the first in the layout is found.
  auto found = std::find_if(parts_.begin(), parts_.end(),
                            [&](const Part& p) { return p.layer->NameOrPicture() == layer; });
  return found == parts_.end() ? nullptr : &*found;
}

void LivingPicture::OnCreate() {
  if (!m_Layout) return;
  parts_.reserve(m_Layout->layers.size());
  for (const Layer& layer : m_Layout->layers) Build(layer);
  // Riders may come before what carries them.
  for (Part& part : parts_) {
    Part* carrier = part.layer->with.empty() ? nullptr : PartOf(part.layer->with);
    // A part whose carrier is unknown, or is itself, stays directly under the picture.
    if (!carrier || carrier == &part) continue;
    part.object->SetParent(carrier->object.Get());
    // Read again under the new parent, because Pose and OnFrame write home back as a local
    // position.
    part.home = part.object->LocalPosition();
    // It is the carrier that comes alive, not the rider: a face with eyes that look can be poked.
    carrier->alive = carrier->alive || part.layer->move == Motion::Look;
  }
  for (Part& part : parts_) Pose(part, static_cast<float>(Time::Now()));  // awake in its first frame, too
}

void LivingPicture::Build(const Layer& layer) {
  // Depth counts in hundredths: 5 gives a z of 0.05. The sorting order is the same for all parts.
  Part part{&layer,
            SceneObject::Create(layer.NameOrPicture(), &Owner()),
            {},
            {layer.at.x, layer.at.y, layer.depth * 0.01f}};
  part.object->SetLayer(Owner().Layer());
  part.object->SetLocalPosition(part.home);
  SetScale(part, 1, 1);
  part.renderer = part.object->Add<SpriteRenderer>();
  part.renderer->SetSortingOrder(m_SortingOrder);
  // A sprite of its own over the same texture lets each layer have its own pivot. A layer without
  // a picture still gets an object, and can carry others.
  if (layer.picture) {
    const Sprite& sprite = *layer.picture;
    part.renderer->SetSprite(
        MakeAsset<Sprite>(sprite.texture, sprite.rect, layer.pivot, sprite.pixelsPerUnit));
  }
  parts_.push_back(std::move(part));
}

void LivingPicture::SetScale(const Part& part, float x, float y) {
  // The factors apply on top of the layer's size, so 1, 1 means at rest: 1.1 on a size of 2 gives
  // 2.2.
  part.object->SetLocalScale({x * part.layer->size.x, y * part.layer->size.y, 1});
}

Ref<SceneObject> LivingPicture::Find(const std::string& layer) const {
  // The cast only lets PartOf be shared; nothing is changed here.
  const Part* part = const_cast<LivingPicture*>(this)->PartOf(layer);
  return part ? part->object : Ref<SceneObject>();
}

// --- Moving

void LivingPicture::OnFrame() {
  sinceFinger_ += Time::DeltaTime();
  Ref<Camera> camera = Camera::Main();
  if (camera && Input::TouchCount() > 0) {
    Vector2 point = Input::Touches()[0].position;
    Vector3 world = camera->ScreenToWorld({point.x, point.y, 0});
    finger_ = {world.x, world.y};
    sinceFinger_ = 0;
  }
  auto seconds = static_cast<float>(Time::Now());
  for (Part& part : parts_) {
    if (!part.object) continue;
    // Motions like Sway set no position, and PoseHop adds to the one it finds, so without this the
    // height would pile up frame by frame.
    if (part.poked >= 0) part.object->SetLocalPosition(part.home);  // each frame's hop begins on the ground
    Pose(part, seconds);
    // After Pose, because the hop adds to the position of a Bob and replaces the scale of a
    // Breathe.
    if (part.poked >= 0) PoseHop(part);
  }
}

void LivingPicture::Pose(Part& part, float seconds) {
  const Layer& layer = *part.layer;
  // Counts periods, with phase as a share of one: at 10 seconds, period 4 and phase 0.25 give
  // 2.75, where the wave is at -1. The lower bound keeps a period of 0 from dividing.
  float turns = seconds / std::max(layer.period, 0.01f) + layer.phase;
  float wave = std::sin(2 * kPi * turns);
  SceneObject& object = *part.object;
  switch (layer.move) {
    case Motion::None:
      object.SetLocalPosition(part.home);
      break;
    case Motion::Breathe:
      SetScale(part, 1 + layer.amount * wave, 1 + layer.amount * wave);
      break;
    case Motion::Bob:
      object.SetLocalPosition(part.home + Vector3(0, layer.amount * wave, 0));
      break;
    case Motion::Drift:
      object.SetLocalPosition(part.home + Vector3(layer.amount * wave, 0, 0));
      break;
    case Motion::Sway:
      // The amount is in radians: 0.1 sways about 5.7 degrees to each side.
      object.SetLocalEulerAngles({0, 0, layer.amount * wave * kRadToDeg});
      break;
    case Motion::Spin:
      // The amount is in turns a period: 0.5 with period 4 takes 8 seconds for a whole turn, and a
      // negative one turns the other way.
      object.SetLocalEulerAngles({0, 0, std::fmod(turns * layer.amount, 1.0f) * 360});
      break;
    case Motion::Twinkle:
      // An amount of 0.6 lets the opacity swing between 1 and 0.4.
      part.renderer->SetColor({1, 1, 1, 1 - layer.amount * (0.5f + 0.5f * wave)});
      break;
    case Motion::Look:
      object.SetLocalPosition(part.home + LookAt(part) * layer.amount);
      break;
    case Motion::Blink:
      // Shown for just the first 0.14 seconds of each period, like a lid that closes.
      part.renderer->SetEnabled((turns - std::floor(turns)) * layer.period < 0.14f);
      break;
  }
}

// Toward the finger while there is one, and for a moment afterwards; else here and there.
Vector3 LivingPicture::LookAt(const Part& part) const {
  // Measured from the parent, so that the part's own shift doesn't change where it looks.
  Vector3 eyes = part.object->Parent()->Position();
  Vector3 way(finger_.x - eyes.x, finger_.y - eyes.y, 0);
  if (sinceFinger_ > 2) {
    // The floor holds each direction for 1.9 seconds, then jumps on by 2.4 radians; home.x sets
    // parts in different places apart.
    float turn = std::floor(static_cast<float>(Time::Now()) / 1.9f) * 2.4f + part.home.x;
    way = Vector3(std::cos(turn), std::sin(turn) * 0.5f, 0) * 0.7f;
  }
  float length = way.Length();
  // At most 1, so the layer's amount is the farthest shift. A finger 0.5 away moves the part by
  // half of it.
  return length > 1 ? way / length : way;
}

// Up and down once, stretched on the way and flat when it lands.
void LivingPicture::PoseHop(Part& part) {
  part.poked += Time::DeltaTime();
  float share = part.poked / kHopSeconds;
  if (share >= 1) {
    part.poked = -1;
    // Most motions never write the scale, so the last squash would otherwise stay. The position is
    // already right, as OnFrame has just reset and posed it.
    SetScale(part, 1, 1);
    return;
  }
  // In the air for the first 65%, about 0.46 seconds, and 0.9 high at the middle of that.
  float up = share < 0.65f ? std::sin(share / 0.65f * kPi) : 0;
  // At the top the part is 0.9 wide and 1.1 high; in the rest of the time it flattens to 1.16 by
  // 0.84 and comes back.
  float squash = share < 0.65f ? 0.1f * up : -0.16f * std::sin((share - 0.65f) / 0.35f * kPi);
  part.object->SetLocalPosition(part.object->LocalPosition() + Vector3(0, up * 0.9f, 0));
  SetScale(part, 1 - squash, 1 + squash);
}

// --- Fingers

void LivingPicture::OnEnable() {
  Ref<MirelTouch::TouchDispatcher> dispatcher = MirelTouch::TouchDispatcher::Instance();
  // m_CanBePoked only governs touches; a call of Poke from code works without it.
  if (m_CanBePoked && dispatcher) dispatcher->Add(this, -1000, false);
}
void LivingPicture::OnDisable() {
  if (Ref<MirelTouch::TouchDispatcher> dispatcher = MirelTouch::TouchDispatcher::Instance())
    dispatcher->Remove(this);
}

void LivingPicture::Poke(const std::string& layer) {
  Part* part = PartOf(layer);
  // A hop under way isn't begun anew, and makes no second sound.
  if (!part || part->poked >= 0) return;
  part->poked = 0;
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance(); audio && m_PokeSound)
    audio->Play(m_PokeSound);
}

bool LivingPicture::OnTouchBegan(MirelTouch::Touch& touch) {
  Ref<Camera> camera = Camera::Main();
  if (!camera) return false;
  Vector3 point = camera->ScreenToWorld({touch.Position().x, touch.Position().y, 0});
  // From the last part to the first, and only the first one hit hops.
  for (auto part = parts_.rbegin(); part != parts_.rend(); ++part) {
    if (!part->alive || !part->object) continue;
    Bounds bounds = part->renderer->WorldBounds();
    // The whole upright rectangle around the sprite counts, its transparent corners included.
    if (std::abs(point.x - bounds.center.x) > bounds.extents.x ||
        std::abs(point.y - bounds.center.y) > bounds.extents.y)
      continue;
    Poke(part->layer->NameOrPicture());
    break;
  }
  // The answer is the same whether a part was hit or not.
  return false;
}

}  // namespace Pictures
