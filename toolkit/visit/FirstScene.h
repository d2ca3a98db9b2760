#pragma once
// In the scene that the app opens: leads on to the toy's next one as soon as it has been shown. On the way
// home it stays where it is.
#include <string>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"

namespace Toolkit {

class FirstScene : public engine::Component {
 public:
  explicit FirstScene(std::string nextScene = {}, bool hasController = false)
      : nextScene(std::move(nextScene)), hasController(hasController) {}
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override { StartRoutine(Open()); }

 private:
  engine::Routine Open();
  std::string nextScene;  // with a controller of its own: "Kitchen"; else: "Creakhall/Scenes/Creakhall_Lobby"
  bool hasController;
  float seconds = 0.1f;
};

}  // namespace Toolkit
