/*
 * Paints five elements into one mesh, anew in each frame. OnStart gives each friend its element,
 * voice, place and start time; OnFrame makes a random one hop now and then, and calls Run for them
 * from back to front. Run moves the friend's two clocks on, works out its height from them, reads
 * the touches and paints. A hop is nothing but hop set to kHop, whether by chance or by a poke.
 */
#include "modules/Periodo/lab/TitleController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Periodo {

void TitleController::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_Picture", m_Picture), f("m_Elements", m_Elements);
  f.Operation("OnBackButton", this, &TitleController::OnBackButton);
  f.Operation("Play", this, &TitleController::Play);
}

static constexpr float kHop = 0.6f, kScale = 0.85f;

void TitleController::OnStart() {
  static constexpr const char* symbols[] = {"H", "Cu", "He", "Ag", "Xe"};
  for (size_t i = 0; i < friends_.size(); ++i) {
    // An unknown symbol leaves the default description, and the voice is given that too.
    if (const BlobDescription* element = m_Elements->Find(symbols[i])) friends_[i].element = *element;
    friends_[i].voice.SetSymbol(friends_[i].element);
    // x goes from -6 to 6 in steps of 3. The second and fourth stand higher up, so they look
    // farther away.
    friends_[i].foot = {3 * (static_cast<float>(i) - 2), i % 2 ? -2.9f : -3.7f};
    // Each starts 0.15 s after the one before: the fifth begins at -0.6 and hangs at the top until
    // its time reaches 0.
    friends_[i].time = -0.15f * static_cast<float>(i);
  }
}

void TitleController::OnFrame() {
  static constexpr float kEvery = 2.5f;
  if ((nextHop_ -= Time::DeltaTime()) < 0) {  // they can't keep still
    // Between 1.5 and 3.5 seconds until the next hop.
    nextHop_ = kEvery * Random::Range(0.6f, 1.4f);
    friends_[static_cast<size_t>(Random::Range(0, static_cast<int>(friends_.size())))].hop = kHop;
  }
  Mesh& mesh = Pictures::PaintedToy::EmptyMesh(*m_Picture);
  Painter painter(mesh);
  for (size_t order : {1u, 3u, 0u, 2u, 4u}) Run(friends_[order], painter);  // those behind first
  Pictures::PaintedToy::Show(mesh);
}

// At first they fall from above, one after the other, and bounce.
static float Fallen(float time) {
  // Before 0 this gives 9, the full height. At 1/3 the cosine is 0 and the ground is touched, at
  // 2/3 it is back up to 1, and from 1 on it stays at 0.
  const float left = 1 - Clamp01(time);
  return 9 * std::abs(std::cos(1.5f * kPi * (1 - left))) * left * left;
}

void TitleController::Run(Friend& one, Painter& painter) {
  one.time += Time::DeltaTime();
  one.hop = std::max(0.0f, one.hop - Time::DeltaTime());
  // The hop is half a sine wave: 0 when hop is 0.6, 1.6 high at 0.3, and 0 again at the end.
  const float breath = 0.03f * std::sin(one.time * 2.4f),
              up = 1.6f * std::sin(kPi * one.hop / kHop) + Fallen(one.time);
  BlobDescription shape = one.element;
  // Height and width change in opposite ways by up to 3%, on a copy, so that breathing doesn't add
  // up from frame to frame.
  shape.Height *= 1 + breath;
  shape.Width *= 1 - breath;
  const Vector2 middle = one.foot + Vector2(0, shape.Height * kScale + up);
  for (const Touch& touch : Input::Touches()) {
    const Vector2 at = WorldAt(*m_Camera, touch.position);
    one.face.LookAt(at);
    // A finger that is held or moved just draws the gaze; a new touch near the middle pokes. The
    // middle includes the hop, so a friend in the air is hit where it is seen.
    if (touch.phase != TouchPhase::kBegan || Distance(at, middle) > shape.Width * kScale) continue;
    one.hop = kHop;
    one.face.Name(one.voice.SayName());
  }
  one.face.Tick(Time::DeltaTime(), middle);
  // The shadow stays on the ground and shrinks with height: at 9 it is a tenth of its size.
  painter.Spot(one.foot, Vector2(1.5f, 0.2f) * (1 - 0.1f * up), {0.1f, 0.15f, 0.4f, 0.35f});
  one.face.Paint(painter, BlobLook::Still(shape, middle, kScale), shape);
}

}  // namespace Periodo
