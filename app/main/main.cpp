// The program: says who the app is and where it begins.
#include "app/types/Types.h"
#include "app/main/Playground.h"
#include "engine/content/Resources.h"
#include "engine/player/Player.h"

static void Start() {
  AddAllTypes();
  engine::Resources::Open(engine::Application::Where().packaged + "/store");
  AddPlayground();
}

int main(int argc, char** argv) {
  engine::App app;
  app.identity = {"com.example.vornalet", "Vornalet", "3.12.0"};
  app.start = &Start;
  app.firstScene = "Playground";
  return engine::Play(argc, argv, app);
}
