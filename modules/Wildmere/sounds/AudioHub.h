#pragma once
// The toy's shared sounds, by name.
#include <string>

#include "toolkit/registry/SingleBehaviour.h"
#include "toolkit/sound/VezaraVeved.h"

namespace Wildmere {

struct HubSound {
  std::string name;
  engine::Ref<Toolkit::SAEffect> effect;  // either this
  engine::Ref<Toolkit::SALoop> loop;      // or this
  void Fields(engine::FieldVisitor& f) { f("name", name), f("effect", effect), f("loop", loop); }
};

class AudioHub final : public Toolkit::SingleBehaviour<AudioHub> {
 public:
  using Source = engine::Ref<Toolkit::SASource>;
  using Vector3 = engine::Vector3;
  void Fields(engine::FieldVisitor& f) override { f("m_Sounds", m_Sounds); }
  static void Play(const std::string& name);
  static void Play(const std::string& name, const Vector3& at);  // not when it is too far away
  // Goes on while it is asked for in every frame, with the source that it gave before.
  static void PlayLoop(const std::string& name, Source& source, const Vector3& at);

 private:
  static const HubSound* Find(const std::string& name);  // null without the hub or a player, too
  std::vector<HubSound> m_Sounds;
};

}  // namespace Wildmere
