/*
 * Runs the clip players in three steps over lists that they all share. First each enabled player
 * advances, which may queue switches and actions; then the switches run, then the actions. An
 * exception from one player or action is reported and doesn't stop the others.
 */
#include "engine/animation/ClipPlayer.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace engine {

namespace {

std::vector<Ref<ClipPlayer>> players;
std::vector<PendingSwitch> switches;
std::vector<Action> actions;

}  // namespace

void ClipPlayer::OnEnable() { players.emplace_back(this); }

void ClipPlayer::OnDisable() {
  auto self = std::find(players.begin(), players.end(), this);
  // Only emptied, not erased, as RunAll may be walking the list by index; the next RunAll clears
  // it out.
  if (self != players.end()) *self = nullptr;
}

PoseMixer& ClipPlayer::Mixer() {
  if (!mixer_) mixer_ = std::make_unique<PoseMixer>(Owner());
  return *mixer_;
}

std::vector<PendingSwitch>& ClipPlayer::Switches() { return switches; }

void ClipPlayer::Later(Action action) { actions.push_back(std::move(action)); }

void ClipPlayer::Call(const std::vector<const ClipEvent*>& events) {
  for (const ClipEvent* event : events)
    Later(Action(this, [this, operation = event->call, argument = event->GetArgument()] {
      if (Owner().Send(operation, argument)) return;
      Log::Warning(Format("A clip calls {0}, which no component of {1} has.", operation, OwnerName()), this);
    }));
}

void ClipPlayer::RunAll() {
  std::erase(players, nullptr);
  for (size_t i = 0; i < players.size(); ++i) {
    Ref<ClipPlayer> player = players[i];
    if (!player) continue;
    try {
      player->Advance();
    } catch (...) {
      ReportException(player.Get());
    }
  }
  // Both may run any code: it may play, switch and destroy.
  Run(std::exchange(switches, {}));
  // The list is taken out first, so an action queued by another waits for the next RunAll.
  for (Action& action : std::exchange(actions, {})) {
    try {
      action();
    } catch (...) {
      ReportException(action.BoundObject());
    }
  }
}

}  // namespace engine
