/*
 * Reads tracks and sounds from lines of text and lays the values of the tracks' curves onto a pose
 * at a given share of the motion. A motion can build on another one, which is applied first.
 */
#include "toolkit/pictures/flipbooks/puppet/PuppetMotion.h"

#include <stdexcept>

#include "engine/core/Text.h"

using namespace engine;

namespace Toolkit {

PuppetPose::PuppetPose() {
  // These are factors, so they rest at 1; the other joints rest at 0.
  for (PuppetJoint whole : {PuppetJoint::Stretch, PuppetJoint::Eyes, PuppetJoint::Wide}) (*this)[whole] = 1;
}

void PuppetTrack::Fields(FieldVisitor& f) { f("m_Joint", joint), f("m_Curve", curve); }

void PuppetTrack::ReadText(std::string_view text) {
  // Without a space the whole text is the name, and the curve gets empty text.
  size_t space = std::min(text.find(' '), text.size());
  for (const EnumName& known : NamesOf<PuppetJoint>()) {
    if (known.name != text.substr(0, space)) continue;
    joint = static_cast<PuppetJoint>(known.value);
    return curve.ReadText(Trim(text.substr(space)));
  }
  throw std::invalid_argument("There is no joint " + std::string(text.substr(0, space)) + ".");
}

void PuppetSound::Fields(FieldVisitor& f) { f("m_At", at), f("m_Name", name); }

void PuppetSound::ReadText(std::string_view text) {
  std::vector<std::string> words = Split(text, ' ');
  double number;
  if (words.size() != 2 || !ParseFloat(words[0], number))
    throw std::invalid_argument("A sound is written like \"0.25 Step\".");
  at = static_cast<float>(number);
  name = words[1];
}

void PuppetMotion::Fields(FieldVisitor& f) {
  f("m_Seconds", m_Seconds), f("m_Gait", m_Gait), f("m_Loop", m_Loop), f("m_Sounds", m_Sounds);
  f("m_With", m_With), f("m_Tracks", m_Tracks);
}

void PuppetMotion::Apply(float share, PuppetPose& pose) const {
  // Own tracks come second and replace what the other motion set; joints without a track keep
  // their value. The chain must not lead back here, or it would never end.
  if (m_With) m_With->Apply(share, pose);
  for (const PuppetTrack& track : m_Tracks) pose[track.joint] = track.curve(share);
}

}  // namespace Toolkit
