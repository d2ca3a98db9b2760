#pragma once
// Somebody who waits to be chosen: looks around, scratches, digs the music, waves to the other one and waves
// back.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Drivlo {

class QVMenuDriver final : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_Other", m_Other), f("m_Wave", m_Wave), f("m_Gestures", m_Gestures);
  }
  void OnFrame() override;
  void Rest(float least, float most);  // for so many seconds
  void Wait(float seconds);            // whatever it is just doing, that comes next
  void Select(float seconds);          // was chosen

 private:
  void Do(const std::string& clip, float seconds);
  std::string Next();
  engine::Ref<QVMenuDriver> m_Other;
  std::string m_Wave, state_;
  std::vector<std::string> m_Gestures;
  float left_ = 0;      // seconds
  bool waved_ = false;  // and wasn't answered yet
};

}  // namespace Drivlo
