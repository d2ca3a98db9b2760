#pragma once
// Three fingers held for three seconds show which version this is.
#include <string>

#include "engine/scene/Component.h"

namespace MirelVersionUtil {

class VersionDisplayUtil : public engine::Component {
 public:
  std::string VersionText;
  bool Display = false;
  void OnStart() override;
  void OnFrame() override;
  void OnGui() override;

 private:
  engine::Routine Hold();
  engine::Routine Show();
  engine::Routine m_Hold;
  bool m_IsHeld = false;
  double m_DisplayExpiry = 0;
};

}  // namespace MirelVersionUtil
