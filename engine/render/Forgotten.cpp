#include "engine/render/Forgotten.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/scene/Scenes.h"

namespace engine {

static int64_t sceneFrame = 0;  // in which the last one began

static void NoteScene(Scene*) { sceneFrame = Time::FrameCount(); }

void StartForgetting() {
  Scenes::OnLoaded().Remove(&NoteScene);
  Scenes::OnLoaded().Add(&NoteScene);
}

int64_t ForgottenFrame() {
  constexpr int kLong = 600, kBeginning = 10;  // until all of a scene has been drawn
  const int64_t now = Time::FrameCount(), old = now - kLong;
  return now - sceneFrame > kBeginning ? std::max(old, sceneFrame) : old;
}

}  // namespace engine
