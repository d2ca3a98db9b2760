/*
 * Draws the house's debug page by trying each kind of room in turn. OnStart adds the page with
 * OnDrawDevUI as its callback, which asks Game for the room as each type and passes a match to its
 * draw function. Those show live values and write changes straight back.
 */
#include "modules/Creakhall/debug/HouseDevUI.h"

#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "framework/debug/overlay/DevUI.h"
#include "modules/Creakhall/game/Game.h"
#include "modules/Creakhall/laboratory/Laboratory.h"
#include "modules/Creakhall/title/TitleScene.h"
#include "modules/Creakhall/topfloor/MusicSequencer.h"
#include "modules/Creakhall/topfloor/TopFloor.h"

using namespace engine;

namespace Creakhall {

void HouseDevUI::OnStart() {
  MirelDebug::DevUI::AddPage("Creakhall", this, {this, &HouseDevUI::OnDrawDevUI}, {}, true, true);
}

// The corridor itself is not needed, since both switches are static members of Room.
static void DrawCorridor(const Corridor&) {
  Room::movePlayerAutomatically = Gui::Toggle(Room::movePlayerAutomatically, "Walk without a finger");
  float& speed = *Room::movePlayerAutomaticallySpeed;
  Gui::Label(Format("Speed {0}", speed));
  speed = Gui::Slider(speed, -5, 5);
}

static void DrawTitle(const TitleScene& title) {
  const bool button = Gui::Toggle(title.IsPlayButtonVisible(), "Play button"),
             logo = Gui::Toggle(title.IsTitleVisible(), "Logo");
  title.SetPlayButtonVisibility(button);
  // Set just on a change, unlike the play button, which is set at every draw.
  if (logo != title.IsTitleVisible()) title.SetTitleVisibility(logo);
}

static void DrawLaboratory(const Laboratory& lab) {
  LabMixingController& mixing = *lab.mixingController;
  for (const Ref<LabFluidSpecialMixData>& special : mixing.Fluids().specialMixes)
    if (Gui::Button(special->ToMix().ToString())) mixing.ApplyMix(*special);
  if (Gui::Button("The last mix again")) mixing.ApplyDebug();
}

static void DrawAttic(const TopFloor& attic) {
  bool& debug = attic.musicSequencer->inDebugMode;
  debug = Gui::Toggle(debug, "Puzzles leave the music alone");
}

template <class T>
static void DrawIfHere(void (*draw)(const T&)) {
  // An empty Ref means the room is of another type, and nothing is drawn.
  if (const Ref<T> room = Game::RoomAs<T>()) draw(*room);
}

void HouseDevUI::OnDrawDevUI(MirelDebug::DevUIPage&) {
  DrawIfHere(&DrawCorridor);
  DrawIfHere(&DrawTitle);
  DrawIfHere(&DrawLaboratory);
  DrawIfHere(&DrawAttic);
}

}  // namespace Creakhall
