/*
 * Shows a jelly that changes its colour whenever it is out of sight, and goes to the game scene at
 * such a moment.
 */
#include "modules/Jiggum/game/Loading.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Jiggum/Toy.h"
#include "toolkit/screen/FadeQuad.h"

using namespace engine;

namespace Jiggum {

void LoadingAnimation::Fields(FieldVisitor& f) {
  f("m_Renderer", m_Renderer), f("m_Colors", m_Colors);
  f.Operation("ChangePicture", this, &LoadingAnimation::ChangePicture);
}

// None comes again before all have been there.
void LoadingAnimation::ChangePicture() {
  if (left_.empty()) left_ = m_Colors;
  const auto next = left_.begin() + Random::Range(0, static_cast<int>(left_.size()));
  m_Renderer->SetColor(*next);
  left_.erase(next);
  // The first call comes from Setup, before any hop, so it doesn't count as hidden.
  if (++count_ > 1) lastHidden_ = Time::Now();
}

bool LoadingAnimation::IsHidden() const { return Time::Now() - lastHidden_ < 0.1; }

void LoadingController::OnStart() {
  StartRoutine(Load());
  Toolkit::FadeQuad::Instance()->FadeInLoading(true);
}

Routine LoadingController::Load() {
  // Waits for the tenth of a second after a change, so the scene isn't switched in the middle of a
  // hop.
  co_await Until([this] { return loadingAnimation->IsHidden(); });
  co_await GoToScene("Game.scene");
}

}  // namespace Jiggum
