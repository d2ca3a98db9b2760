/*
 * Runs the crane as a chain of animation clips, where the clip's name is the state. When a clip
 * ends, OnFrame calls checkNextState, which hands the load over and starts the next clip. Buttons
 * and touches start clips too, but only while the crane waits. The station calls stopped and
 * departed, and in between this crane listens for touches. All cranes share the wagon's one
 * TrainCargo and the train's HasCargo, so departed settles both before the next station gets its
 * load.
 */
#include "modules/Tracklet/stations/CargoCrane.h"

#include "engine/animation/Animation.h"
#include "engine/core/Random.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Tracklet/game/Messenger.h"
#include "modules/Tracklet/game/Utils.h"
#include "modules/Tracklet/sounds/MusicController.h"
#include "modules/Tracklet/train/TrainController.h"
#include "toolkit/motion/Tweens.h"

using namespace engine;
using namespace Toolkit;

namespace Tracklet {

void CargoCrane::Fields(FieldVisitor& f) {
  f("m_CraneCargo", craneCargo), f("m_GroundCargo", groundCargo), f("m_CargoCraneButton", cargoCraneButton),
      f("m_TouchAreas", m_TouchAreas);
  f.Operation("playCargoThud", this, &CargoCrane::playCargoThud);
}

void CargoCrane::OnCreate() {
  TrainCargo = Utils::Find("/Train/locomotive_joint/cole_wagon_joint/cargo_wagon_joint/CargoWagon/TrainCargo")
                   ->Get<CargoControl>();
  cargoCarButton_ =
      Utils::Find("/Train/locomotive_joint/cole_wagon_joint/cargo_wagon_joint/CargoWagon/CargoCarButton")
          ->Get<NiceButton>();
  cargoCarShadow_ = TrainCargo->Owner().Parent()->FindChild("cargo_shadow_plane");
  SetShadow(false, 0);
  trainCtrl_ = World::FindFirst<TrainController>(Inactive::kInclude);
  music_ = World::FindFirst<MusicController>(Inactive::kInclude);
  // The crane sits two levels below its station, as in CargoStation1/CraneGroup/CargoCrane.
  initCargoSupply(Owner().Parent()->Parent()->Name());
  Messenger<>::addListener(MessageType::TriggerController, {this, &CargoCrane::TriggerWasTouched});
  // OnFrame waits for a clip to end, so one has to be set from the start.
  playStateAnimation(state_);
}

// --- What there is to fetch

void CargoCrane::initCargoSupply(const std::string& stationName) {
  // An "Empty" kind has its "Full" partner at another station: milk is empty at 3 and full at 2,
  // packets and saw are empty at 1 and full at 3. FilledHere depends on these endings.
  static const std::map<std::string, std::vector<std::string>> supplies = {
      {"CargoStation1", {"CargoLogs", "CargoHeybale", "CargoPacketsEmpty", "CargoSawEmpty"}},
      {"CargoStation2", {"CargoMilkFull", "CargoFloarsack", "CargoPumpkin"}},
      {"CargoStation3",
       {"CargoBolt", "CargoBox1", "CargoBox2", "CargoBox3", "CargoPacketsFull", "CargoMilkEmpty",
        "CargoSawFull"}}};
  auto found = supplies.find(stationName);
  stationCargoTypes_ = found == supplies.end() ? std::vector<std::string>() : found->second;
  availableCargoTypes_ = stationCargoTypes_;
}

// Each kind once; a new round doesn't begin with the last one of the round before.
std::string CargoCrane::getRandomCargo() {
  // The exchange uses the trigger up, so it yields one CargoBox4 and the next draw is ordinary
  // again.
  if (std::exchange(*triggerIsControlled_, false)) return "CargoBox4";
  if (stationCargoTypes_.empty()) return "CargoBox1";
  if (availableCargoTypes_.empty()) {
    availableCargoTypes_ = stationCargoTypes_;
    // At station 2, a round that ended with the pumpkin is followed by one of just milk and flour.
    // Each station needs at least two kinds, or nothing would be left to draw from.
    std::erase(availableCargoTypes_, lastType_);
  }
  auto drawn = availableCargoTypes_.begin() + Random::Range(0, static_cast<int>(availableCargoTypes_.size()));
  lastType_ = *drawn;
  availableCargoTypes_.erase(drawn);
  return lastType_;
}

// "CargoMilkEmpty" loses its last 5 letters and becomes "CargoMilkFull", which only station 2
// supplies; elsewhere the result is empty and a random load is drawn.
std::string CargoCrane::FilledHere(const std::string& type) const {
  if (!type.ends_with("Empty")) return {};
  std::string full = type.substr(0, type.size() - 5) + "Full";
  return std::count(stationCargoTypes_.begin(), stationCargoTypes_.end(), full) ? full : std::string();
}

void CargoCrane::setCargoType() {
  // What the fuse was for.
  if (craneCargo->getCargoType() == "CargoBox4") {
    // Made beside the ground's load and not in it, so the next setCargoType there doesn't remove
    // it.
    if (Ref<SceneObject> opened = Utils::Make("cargo/CargoBox5", *groundCargo->Owner().Parent())) {
      opened->SetPosition(groundCargo->Owner().Position());
      opened->SetRotation(groundCargo->Owner().Rotation());
    }
    Utils::Play("Sounds/box2");
  }
  // The wagon's load still has its kind after it was unloaded, because hiding keeps it.
  std::string full = FilledHere(TrainCargo->getCargoType());
  // Filled once. What is still on the wagon comes back full when it has been unloaded.
  if (!full.empty() && !trainCtrl_->HasCargo) TrainCargo->setCargoType({});
  groundCargo->setCargoType(full.empty() ? getRandomCargo() : full);
}

void CargoCrane::placeCargoAtNextStation(const SceneObject& station) {
  // With three stations, 1 leads to 2, 2 to 3, and 3 back to 1.
  int next = Utils::NumberOf(station) % numberOfCargoStations + 1;
  Utils::Find("CargoStation" + std::to_string(next) + "/CraneGroup/CargoCrane")
      ->Get<CargoCrane>()
      ->setCargoType();
}

// --- Clip by clip

void CargoCrane::playStateAnimation(const std::string& anim) {
  state_ = anim;
  if (IsActive) Utils::Play("Sounds/crane_" + anim, 0.5f);
  Ref<Animation> animation = Get<Animation>();
  animation->Stop();
  animation->Play(anim);
}

void CargoCrane::OnFrame() {
  // The clips must not loop, or the state would never move on.
  if (!Get<Animation>()->IsPlaying(state_)) checkNextState();
}

// The load's, on the wagon.
void CargoCrane::SetShadow(bool shown, float seconds, float delay) {
  Ref<SpriteRenderer> shadow = cargoCarShadow_->Get<SpriteRenderer>();
  // Fades from whatever is showing now, so turning round in the middle of a fade doesn't jump. The
  // old tween is stopped first, or both would set the colour.
  float from = shadow->GetColor().a, to = shown ? 1 : 0;
  Tweens& tweens = Tweens::Of(*cargoCarShadow_);
  tweens.Stop("CargoShadow");
  tweens.Run({"CargoShadow", seconds, delay}, {shadow.Get(), [shadow = shadow.Get(), from, to](float share) {
                                                 shadow->SetColor({1, 1, 1, from + (to - from) * share});
                                               }});
}

// A hidden load keeps its kind, so it can be read after hiding. Whatever was in the receiving
// place is replaced.
void CargoCrane::Hand(CargoControl& from, CargoControl& to) {
  from.hide();
  to.setCargoType(from.getCargoType());
}

// Runs when a clip has ended, so loads change hands when the hook is down. With an empty wagon the
// chain is activate, active_idle, cargo_load_down, cargo_load_up, then active_idle again and again
// until a button is pressed. train_load_down leads through train_load_up back to active_idle.
void CargoCrane::checkNextState() {
  if (state_ == "inactive_idle") {
    if (IsActive) playStateAnimation("activate");
  } else if (state_ == "activate" || (state_ == "active_idle" && !firstGet_)) {
    playStateAnimation("active_idle");
  } else if (state_ == "active_idle") {
    // The first load is fetched without a press, once for each stop; later ones wait for the
    // child.
    firstGet_ = false;
    playStateAnimation(trainCtrl_->HasCargo ? "train_unload_down" : "cargo_load_down");
  } else if (state_ == "cargo_load_down") {
    setCargoType();
    Hand(*groundCargo, *craneCargo);
    playStateAnimation("cargo_load_up");
  } else if (state_ == "train_load_down") {
    Hand(*craneCargo, *TrainCargo);
    trainCtrl_->HasCargo = true;
    playStateAnimation("train_load_up");
  } else if (state_ == "train_unload_down") {
    Hand(*TrainCargo, *craneCargo);
    trainCtrl_->HasCargo = false;
    SetShadow(false, 0.25f);
    playStateAnimation("train_unload_up");
  } else if (state_ == "train_unload_up") {
    // After unloading a new load is fetched at once, and it replaces the one on the hook.
    playStateAnimation("cargo_load_down");
  } else {  // something is up in the air, or on the wagon: it's the child's turn
    SetTouchable(true);
    // Only a load on the hook can be exchanged for another; after train_load_up the wagon's button
    // alone comes back.
    if (state_ == "cargo_load_up") {
      // The face is set the first time only, as later calls find it in place.
      if (cargoCraneButton->getButtonFace().empty()) cargoCraneButton->setButtonFace("CargoCraneButtonNew");
      cargoCraneButton->show(0);
    }
    ShowCarButton();
    playStateAnimation("active_idle");
  }
}

void CargoCrane::playCargoThud() {
  static const std::pair<const char*, const char*> sounds[] = {{"CargoBox", "cargo_crate"},
                                                               {"CargoBolt", "cargo_bolt"},
                                                               {"CargoFloarsack", "cargo_floursack"},
                                                               {"CargoHeybale", "cargo_haybale"},
                                                               {"CargoLogs", "cargo_logs"},
                                                               {"CargoMilkEmpty", "cargo_milk_empty"},
                                                               {"CargoMilkFull", "cargo_milk_full"},
                                                               {"CargoPacketsEmpty", "cargo_pallet"},
                                                               {"CargoPacketsFull", "cargo_boxes"},
                                                               {"CargoPumpkin", "cargo_pumpkin"},
                                                               {"CargoSaw", "cargo_saw"}};
  // An empty hook makes no thud.
  if (!craneCargo->IsShown()) return;
  std::string type = craneCargo->getCargoType(), sound = "cargo_thud_1";
  // No kind in the table begins with another, so at most one fits. CargoBox covers all numbered
  // boxes and CargoSaw both saws; an unlisted kind keeps the plain thud.
  for (const auto& [kind, name] : sounds)
    if (type.starts_with(kind)) sound = name;
  Utils::Play("Sounds/" + sound, 0.7f);
}

// --- What the child says

void CargoCrane::SetTouchable(bool touchable) {
  for (const Ref<CargoControl>& spot : {TrainCargo, craneCargo})
    touchable ? spot->Activate() : spot->Deactivate();
  for (const Ref<CraneTouchArea>& area : m_TouchAreas) touchable ? area->Activate() : area->Deactivate();
}

void CargoCrane::ShowCarButton() {
  if (cargoCarButton_->getButtonFace().empty()) cargoCarButton_->setButtonFace("CargoCarButtonDown");
  cargoCarButton_->show(0);
}

// Taken away while a clip runs, so a second press can't break into it and skip its handover.
void CargoCrane::inactivateButtons() {
  cargoCraneButton->hide(0);
  cargoCarButton_->hide(0);
  SetTouchable(false);
}

// One button for both ways: HasCargo decides, and it changes only when the clip has ended. On
// loading, the shadow waits 1.1 seconds and is full after 1.4.
void CargoCrane::carButtonPressed() {
  inactivateButtons();
  if (!trainCtrl_->HasCargo) SetShadow(true, 0.3f, 1.1f);
  playStateAnimation(trainCtrl_->HasCargo ? "train_unload_down" : "train_load_down");
}
// Fetches another load in place of the one on the hook.
void CargoCrane::craneButtonPressed() {
  inactivateButtons();
  playStateAnimation("cargo_load_down");
}
void CargoCrane::cargoWasClicked(Ref<CargoControl> control) {
  // Null comes from the crane's arm and means the load as well; other places are ignored.
  if (!control || control == TrainCargo || control == craneCargo) carButtonPressed();
}

// --- The train comes and goes

void CargoCrane::stopped() {
  IsActive = true;
  // An empty wagon makes the crane fetch by itself. A loaded one shows its button and waits to be
  // unloaded.
  firstGet_ = !trainCtrl_->HasCargo;
  if (trainCtrl_->HasCargo) {
    ShowCarButton();
    SetTouchable(true);
  }
  // Added only for the length of the stop: TrainCargo belongs to all cranes, and each of them
  // would answer a touch on it. departed removes it.
  Messenger<Ref<CargoControl>>::addListener(MessageType::CargoBoxTouched,
                                            {this, &CargoCrane::cargoWasClicked});
}

// The train doesn't wait for the crane: what was on its way has arrived.
void CargoCrane::finishCraneBuisness() {
  if (state_ == "train_load_down") {
    Hand(*craneCargo, *TrainCargo);
    trainCtrl_->HasCargo = true;
  } else if (state_ == "train_unload_down") {
    TrainCargo->hide();
    trainCtrl_->HasCargo = false;
  }
}

void CargoCrane::departed(SceneObject& station) {
  // Without a stop before it there is nothing to undo, and no listener to remove.
  if (!IsActive) return;
  finishCraneBuisness();
  SetShadow(trainCtrl_->HasCargo, 0);
  craneCargo->hide();
  // Cleared before the idle clip starts, so that clip makes no sound and checkNextState doesn't
  // wake the crane again.
  IsActive = firstGet_ = false;
  playStateAnimation("inactive_idle");
  SetTouchable(false);
  cargoCarButton_->hideQuick();
  cargoCraneButton->hideQuick();
  // After finishCraneBuisness, because the next crane reads the wagon's load and HasCargo to
  // choose what it sets out.
  placeCargoAtNextStation(station);
  if (music_) music_->trainLeaves();
  Messenger<Ref<CargoControl>>::removeListener(MessageType::CargoBoxTouched,
                                               {this, &CargoCrane::cargoWasClicked});
}

void CargoCarButton::buttonReleased() {
  // The button rides on the wagon and belongs to no crane, so it finds the right one by the
  // station's name, which TrainStopped stores.
  const std::string& station = World::FindFirst<TrainController>()->myCargoStation;
  Utils::Find("/Stations/" + station + "/CraneGroup/CargoCrane")->Get<CargoCrane>()->carButtonPressed();
}
void CargoCraneButton::buttonReleased() { Owner().Parent()->Get<CargoCrane>()->craneButtonPressed(); }

// --- The station

void CargoStationController::OnStart() {
  // No train has left yet, so station 1 sets out the load at station 2; after that each departure
  // serves the next one. The other crane must have been through OnCreate, where its supplies are
  // found.
  if (Utils::NumberOf(Owner()) == 1) CargoCrane::placeCargoAtNextStation(Owner());
}
void CargoStationController::TrainStopped() {
  // Stored before the crane wakes and shows the wagon's button, which looks this name up.
  World::FindFirst<TrainController>()->myCargoStation = OwnerName();
  crane().stopped();
}
void CargoStationController::TrainLeaves() { crane().departed(Owner()); }

}  // namespace Tracklet
