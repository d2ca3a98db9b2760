#pragma once
// The sounds of the laboratory, by the names of their files.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace engine {
class AudioClip;
}

namespace Greenvat {

class AudioHub : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  float Play(const std::string& name, float pitch = 1,
             float volume = 1) const;  // gives how many seconds it lasts

 private:
  std::vector<engine::Ref<engine::AudioClip>> m_Clips;
};

}  // namespace Greenvat
