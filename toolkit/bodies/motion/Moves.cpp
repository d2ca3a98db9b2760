/*
 * Reads a toy's list of clips and finds the motion behind each one. A Move keeps the clip's name,
 * the motion's name and the changes to it; names are resolved at each request. A motion that is
 * missing is logged on loading, and MotionOf then gives null for its clip.
 */
#include "toolkit/bodies/motion/Moves.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "toolkit/words/Words.h"

namespace Toolkit {

using namespace engine;

void Move::ReadText(std::string_view text) {
  *this = {};
  Words words(text);
  // Without "=", the clip has the name of its motion.
  clip = motion = words.Next();
  while (words.More()) {
    std::string word = words.Next();
    // This "=" stands alone between spaces; a word with one inside is an event's new name.
    if (word == "=")
      motion = words.Next();
    else if (word == "from")
      from = words.Number();
    else if (word == "to")
      to = words.Number();
    else if (word == "seconds")
      seconds = words.Number();
    else if (word == "laps")
      laps = words.Whole();
    else if (word.find('=') != std::string::npos)
      events.push_back(word);
    else
      throw std::invalid_argument("a clip can't be \"" + word + "\"");
  }
  if (laps < 1 || laps > 100) throw std::invalid_argument("a clip has 1 to 100 laps");
}

std::string Move::NameOf(const std::string& event) const {
  // The "=" in the search keeps "Step" from matching "StepLeft=play". "Step=" gives an empty name,
  // and the first match wins.
  for (const std::string& other : events)
    if (other.starts_with(event + "=")) return other.substr(event.size() + 1);
  return event;
}

void Moves::Fields(FieldVisitor& f) { f("m_Motions", m_Motions), f("m_Clips", m_Clips); }

Ref<Moves> Moves::Of(std::vector<Ref<BodyMotion>> motions) {
  auto moves = MakeAsset<Moves>();
  moves->m_Motions = std::move(motions);
  // Nothing was loaded here, so the clips must be filled in by hand.
  moves->OnLoaded();
  return moves;
}

void Moves::OnLoaded() {
  // On a second run the list is no longer empty, so no clip is added twice.
  if (m_Clips.empty())
    for (const Ref<BodyMotion>& motion : m_Motions)
      if (motion) {
        Move& move = m_Clips.emplace_back();
        move.clip = move.motion = motion->Name();
      }
  for (const Move& move : m_Clips)
    if (!MotionOf(move)) Log::Error("There is no motion " + move.motion + " for the clip " + move.clip + ".");
}

// The pointer leads into m_Clips and holds only while that list is unchanged.
const Move* Moves::Find(std::string_view clip) const {
  auto found =
      std::find_if(m_Clips.begin(), m_Clips.end(), [&](const Move& move) { return move.clip == clip; });
  return found == m_Clips.end() ? nullptr : &*found;
}

const BodyMotion* Moves::MotionOf(const Move& move) const {
  for (const Ref<BodyMotion>& motion : m_Motions)
    if (motion && motion->Name() == move.motion) return motion.Get();
  return nullptr;
}

}  // namespace Toolkit
