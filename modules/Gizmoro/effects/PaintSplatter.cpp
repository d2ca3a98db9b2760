/*
 * Shows a splash from a template and removes it when it is over. Play copies the template, colours
 * it and starts its systems; from then on OnFrame looks in each frame whether one of them still
 * runs.
 */
#include "modules/Gizmoro/effects/PaintSplatter.h"

#include "engine/core/Fields.h"
#include "engine/scene/World.h"
#include "framework/play/navigation/SceneObjectUtil.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Gizmoro {

void PaintSplatter::Fields(FieldVisitor& f) {
  f("particleSystem1", particleSystem1), f("particleSystem2", particleSystem2),
      f("particleSystem3", particleSystem3);
  f("m_OnlyFirstIsColored", m_OnlyFirstIsColored);
}

void PaintSplatter::Play(const std::string& name, const Vector3& place, const Color& color, bool playBoth) {
  Ref<SceneObject> original = Toolkit::Visit::Load<SceneObject>("effects/" + name + ".template");
  // A name without a template gives no splash.
  if (!original) return;
  Ref<SceneObject> object = MirelNavigation::SceneObjectUtil::Instantiate(original);
  object->SetPosition(place);
  Ref<PaintSplatter> splatter = object->Get<PaintSplatter>();
  splatter->SetColor(color);
  splatter->PlayParticles(playBoth);
}

void PaintSplatter::SetColor(const Color& color) {
  // The first system takes the colour in either case; with m_OnlyFirstIsColored the others keep
  // their template's.
  for (const System& system : {particleSystem1, particleSystem2, particleSystem3})
    if (system && (system == particleSystem1 || !m_OnlyFirstIsColored)) system->main.startColor = color;
}

void PaintSplatter::PlayParticles(bool playBoth) {
  for (const System& system : {particleSystem1, particleSystem2, particleSystem3}) {
    if (!system) continue;
    // A looping system would not stop by itself, and the object would stay for good.
    system->main.looping = false;
    if (system != particleSystem3 || playBoth) system->Play(false);
  }
  plays_ = true;
}

void PaintSplatter::OnFrame() {
  // Before the start no system runs either, and the object would be destroyed at once.
  if (!plays_) return;
  for (const System& system : {particleSystem1, particleSystem2, particleSystem3})
    if (system && system->IsPlaying()) return;
  Destroy(&Owner());
}

}  // namespace Gizmoro
