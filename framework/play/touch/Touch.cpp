/*
 * Keeps the clamped positions of one finger and derives from them and the clock how far it went,
 * how long it has lasted and whether it was a tap.
 */
#include "framework/play/touch/Touch.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"

using namespace engine;

namespace MirelTouch {

static Vector2 OnScreen(Vector2 p) {
  return {Clamp(p.x, 0.0f, static_cast<float>(Screen::Width())),
          Clamp(p.y, 0.0f, static_cast<float>(Screen::Height()))};
}

Touch::Touch(int identifier, Vector2 position)
    : Identifier(identifier), Timestamp(static_cast<float>(Time::Now())) {
  m_Position = PreviousPosition = InitialPosition = OnScreen(position);
}

void Touch::SetPosition(Vector2 position) {
  PreviousPosition = m_Position;
  m_Position = OnScreen(position);
  // This only grows: a finger that goes 100 pixels out and comes back still counts as moved by
  // 100.
  DistanceMovedInPixels = std::max(DistanceMovedInPixels, Distance(m_Position, InitialPosition));
}

float Touch::Duration() const { return std::max(static_cast<float>(Time::Now()) - Timestamp, 0.0f); }

float Touch::DistanceMovedInInches() const {
  float dpi = Screen::Dpi();
  // Densities below 72 count as 72.
  if (dpi > 0) return DistanceMovedInPixels / std::max(dpi, 72.0f);
  Log::Error("Invalid dpi: 0");
  return -1;
}

// At 160 dpi the limit of a quarter inch is 40 pixels.
bool Touch::IsTap() const { return DistanceMovedInInches() < 0.25f && Duration() < 0.333f; }

}  // namespace MirelTouch
