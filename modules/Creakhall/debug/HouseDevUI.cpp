#include "modules/Creakhall/debug/HouseDevUI.h"

#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "framework/debug/overlay/DevUI.h"
#include "modules/Creakhall/game/Game.h"

using namespace engine;

namespace Creakhall {

void HouseDevUI::OnStart() {
  MirelDebug::DevUI::AddPage("Creakhall", this, {this, &HouseDevUI::OnDrawDevUI}, {}, true, true);
}

static void DrawCorridor(const Corridor&) {
  Room::movePlayerAutomatically = Gui::Toggle(Room::movePlayerAutomatically, "Walk without a finger");
  float& speed = *Room::movePlayerAutomaticallySpeed;
  Gui::Label(Format("Speed {0}", speed));
  speed = Gui::Slider(speed, -5, 5);
}

template <class T>
static void DrawIfHere(void (*draw)(const T&)) {
  if (const Ref<T> room = Game::RoomAs<T>()) draw(*room);
}

void HouseDevUI::OnDrawDevUI(MirelDebug::DevUIPage&) { DrawIfHere(&DrawCorridor); }

}  // namespace Creakhall
