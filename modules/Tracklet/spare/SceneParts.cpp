/*
 * Holds four unrelated components: one swaps pictures, one scrolls a texture, one shows an object
 * on the way home, and one plays test sounds. They share no state; the sound test plays through
 * the pool in So.
 */
#include "modules/Tracklet/spare/SceneParts.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Image.h"
#include "modules/Tracklet/game/Utils.h"
#include "toolkit/visit/Visit.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

// "lever-hd" is gui/lever. Names with more dashes are meant for all screens.
void Scaling::OnCreate() {
  for (SceneObject* child : Owner().Children()) {
    Ref<Image> image = child->Get<Image>();
    const std::string name = image && image->GetSprite() ? image->GetSprite()->Name() : "";
    // "lever" without a dash also loads gui/lever, as the whole name is taken. "lever-big-hd" has
    // two dashes and is left alone, and so is a child without a sprite.
    if (!name.empty() && std::ranges::count(name, '-') <= 1)
      image->SetSprite(Utils::LoadSprite("gui/" + name.substr(0, name.find('-'))));
  }
}

void ScrollingUVs::Fields(FieldVisitor& f) {
  f("m_MaterialIndex", materialIndex), f("m_UvAnimationRate", uvAnimationRate),
      f("m_TextureName", textureName);
}

void ScrollingUVs::OnLateFrame() {
  // Counted on even while the renderer is off, so the picture comes back where it would have been.
  uvOffset_ = uvOffset_ + uvAnimationRate * Time::DeltaTime();
  Ref<Renderer> shown = Get<Renderer>();
  if (shown && shown->Enabled()) shown->OwnMaterial(materialIndex).SetTextureOffset(textureName, uvOffset_);
}

void ManuelActivator::Fields(FieldVisitor& f) { f("m_GO", GO); }

// Only ever switches on, so GO has to be inactive in the scene beforehand.
void ManuelActivator::OnStart() {
  if (Visit::IsGoingHome() && GO) GO->SetActive(true);
}

void SoundTester::Fields(FieldVisitor& f) {
  f("m_ExplosionSound", explosionSound), f("m_RocketSound", rocketSound), f("m_BgSound", bgSound);
}

// A So must have been created by now, as both calls go through und.
void SoundTester::OnStart() {
  So::und->playSound(explosionSound);
  So::und->playBGMusic(bgSound, 1, true);
}

void SoundTester::OnFrame() {
  auto began = [](const Touch& touch) { return touch.phase == TouchPhase::kBegan; };
  if (std::ranges::none_of(Input::Touches(), began)) return;
  Log::Info("playing sound");
  // Odd draws give the rocket and even ones the explosion, so each comes about half the time.
  So::und->playSound(Random::Range(0, 100) % 2 ? rocketSound : explosionSound);
}

}  // namespace Tracklet
