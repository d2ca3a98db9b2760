/*
 * Sprays colour the active car, either all of it at once or dot by dot on its texture, and puddles
 * colour its tracks. Painter keeps the colour, the particles and the rollers, and calls Paint in
 * each frame while it is active; the subclasses decide what Paint does. A puddle works by counting
 * the wheel colliders inside it.
 */
#include "modules/Drivlo/world/Paint.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "modules/Drivlo/car/CarTracks.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"

using namespace engine;

namespace Drivlo {

static const QueryFilter3D kPaintable{QVConstants::Mask(QVConstants::Layers::PaintLayer), true};

// --- Sprays

void Painter::Fields(FieldVisitor& f) {
  f("m_Color", color), f("m_DoColorCycling", doColorCycling), f("m_ColorCyclingTime", colorCyclingTime);
  f("m_Rollers", m_Rollers);
}
void Painter::OnStart() {
  sprayParticles_ = GetBelow<ParticleSystem>();
  ShowColor();
}
void Painter::doActivate(bool) {
  isActive_ = true;
  sprayParticles_->Play();
}
void Painter::doDeactivate(bool) {
  isActive_ = false;
  sprayParticles_->Stop();
}

void Painter::NextHue() {
  float hue, saturation, brightness;
  Color(color).ToHsv(hue, saturation, brightness);
  // Counted in frames, not in time: 5 s at 60 frames adds 1/300 a frame, once round in 300 frames.
  // The floor of 30 also keeps a target rate of zero or less out of the division.
  hue += 1 / (colorCyclingTime * static_cast<float>(std::max(Time::TargetFrameRate(), 30)));
  color = Color::Hsv(hue > 1 ? hue - 1 : hue, saturation, brightness);
}
void Painter::ShowColor() {
  sprayParticles_->main.startColor = Color(color);
  for (const Ref<SceneObject>& roller : m_Rollers) roller->Get<Renderer>()->OwnMaterial().SetMainColor(color);
}

void Painter::OnFrame() {
  if (!isActive_) return;
  if (doColorCycling) NextHue();
  // After the new hue and before painting, so spray, rollers and car show the same colour in a
  // frame.
  ShowColor();
  for (const Ref<SceneObject>& roller : m_Rollers) roller->Rotate({0, 500 * Time::DeltaTime(), 0});
  Paint();
}

void QVCarPainter::Paint() {
  const Vector3 place = Owner().Position();
  // Looks straight down from height 7 to -3. A hit tints the whole material, not a spot.
  if (Physics3D::Raycast({{place.x, 7, place.z}, {0, -1, 0}}, 10, kPaintable))
    QVGameSettings::ActiveCarRenderer()->OwnMaterial().SetMainColor(color);
}

void QVRayPainter::OnStart() {
  // The base has to run too, as it finds the particles that the other methods use without asking.
  Painter::OnStart();
  numberOfNozzles_ = 20;
}

void QVRayPainter::Paint() {
  editedTextures_.clear();
  const Vector3 place = Owner().Position();
  Ref<Texture> texture = QVGameSettings::ActiveCarRenderer()->OwnMaterial().MainTexture();
  if (!texture) return;
  // The nozzles stand 18 degrees apart on an upright ring of radius 4 around a point at height 1,
  // and aim at its middle. The fifth is at 90 degrees, so at x + 4 and height 1.
  for (int k = 1; k <= numberOfNozzles_; ++k) {
    const float angle = static_cast<float>(k) * 2 * kPi / static_cast<float>(numberOfNozzles_);
    const Vector3 origin{place.x + 4 * std::sin(angle), 1 + 4 * std::cos(angle), place.z};
    RaycastHit3D hits[8];
    const Ray ray{origin, (Vector3(place.x, 1, place.z) - origin).Normalized()};
    const int count = Physics3D::Raycast(ray, 10, hits, kPaintable);
    for (int i = 0; i < count; ++i) Dot(*texture, hits[i].uv);
    // Noted once however many nozzles hit, so the texture is applied once a frame and not up to 20
    // times.
    if (count > 0 && editedTextures_.empty()) editedTextures_.push_back(texture);
  }
  for (const Ref<Texture>& edited : editedTextures_) edited->Apply();
}

// Thickest in its middle.
void QVRayPainter::Dot(Texture& texture, Vector2 uv) const {
  constexpr int kPixels = 999, kReach = 37;
  const int x = static_cast<int>(uv.x * static_cast<float>(texture.Width())),
            y = static_cast<int>(uv.y * static_cast<float>(texture.Height()));
  const auto aside = [] {
    // Three draws added up fall near the middle more often than at the ends, as with three dice;
    // taking off kReach centres them roughly on the hit.
    return Random::Range(0, 25) + Random::Range(0, 25) + Random::Range(0, 25) - kReach;
  };
  for (int i = 0; i < kPixels; ++i) {
    const int right = aside();
    texture.SetPixel(x + right, y + aside(), color);
  }
}

// --- Puddles

void QVColorPool::OnStart() {
  clip_ = QVGameSettings::Sound("SFX/car_colorSplash");
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  // Without a car or that child the source stays empty, and the splash makes no sound.
  Ref<SceneObject> source = car ? car->FindChild("Audio/Color") : Ref<SceneObject>();
  as1 = source ? source->Get<AudioSource>() : Ref<AudioSource>();
}

void QVColorPool::OnTriggerEnter(Collider3D& other) {
  if (!other.Owner().HasTag("WheelCounter")) return;
  // The first wheel splashes, and the second starts the coloured tracks.
  ++numColliders_;
  if (numColliders_ == 1) doSplash();
  if (numColliders_ == 2) doActivate();
}
void QVColorPool::OnTriggerExit(Collider3D& other) {
  // The test for zero keeps an exit without an entry from taking the count below nothing.
  if (!other.Owner().HasTag("WheelCounter") || numColliders_ == 0) return;
  if (--numColliders_ == 0) QVGameSettings::CarTracks()->carExitsPool();
}

void QVColorPool::doActivate() { QVGameSettings::CarTracks()->setSkidmarkColor(color_); }
void QVColorPool::doSplash() {
  const float speed = QVGameSettings::CarBody()->Velocity().Length();
  QVGameSettings::CarTracks()->Splash(color_, Clamp(speed, 15.0f, 60.0f));
  // A speed of 30 gives a volume of 2; below 7.5 it stays at 0.5, and above 45 at 3.
  if (clip_ && as1) as1->PlayOneShot(clip_, Clamp(speed / 15, 0.5f, 3.0f));
}

}  // namespace Drivlo
