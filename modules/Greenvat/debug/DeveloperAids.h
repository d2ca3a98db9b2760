#pragma once
// For developers: the panel "Greenvat" among those that the overlay shows with "Debug GUI".
#include "engine/scene/Component.h"

namespace Greenvat {

class DeveloperAids : public engine::Component {
 public:
  void OnStart() override;

 private:
  // What has grown meanwhile is seen at once. Saves made from now on lie ahead of the clock: start over afterwards.
  void MoveOnByADay();
  void SetAlwaysFart(bool always);
  void SetAlwaysSpit(bool always);
};

}  // namespace Greenvat
