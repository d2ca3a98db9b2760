/*
 * Keeps elements as plain values in one asset and measures how close the current element's rules
 * are to being done. Load takes over the rules of an element, then EvaluateEvo is called
 * repeatedly with the blob's status and the seconds passed, and returns the rule that is farthest.
 * The time spent at the right voltage lives in the controller, beside its copy of each rule.
 */
#include "modules/Periodo/elements/Elements.h"

#include <algorithm>

using namespace engine;

namespace Periodo {

static void Cool(float& value, float step) {
  value = value == 0 ? 0 : std::min(value, 100.0f) - step;
  if (value < 0.01f) value = 0;
}
void BlobStatusData::Update() {
  Cool(Hotness, 0.1f);
  Cool(Motion, 0.2f);
  Cool(Coldness, 0.2f);
}

void BlobEvo::Fields(FieldVisitor& f) {
  f("TargetDescription", TargetDescription), f("Condition", Condition);
  f("Percent", Percent), f("Time", Time), f("Range", Range);
}

void BlobDescription::Fields(FieldVisitor& f) {
  f("Symbol", Symbol), f("AtomicNumber", AtomicNumber), f("x", x), f("y", y), f("Width", Width),
      f("Height", Height);
  f("Restitution", Restitution), f("Friction", Friction), f("MaxDensity", MaxDensity);
  f("Shape", Shape), f("Edges", Edges), f("SuperHeavyness", SuperHeavyness), f("BlobStrength", BlobStrength),
      f("BlobDamping", BlobDamping), f("BlobColor", BlobColor);
  f("Eyes", Eyes), f("Head", Head), f("VoicePitch", VoicePitch), f("Magnetic", Magnetic), f("evos", evos);
}

// Freezes counts on the null: an element that isn't a gas freezes just when it has no COLD rule.
const BlobEvo* BlobDescription::Rule(BlobEvoCondition condition) const {
  auto found =
      std::find_if(evos.begin(), evos.end(), [&](const BlobEvo& evo) { return evo.Condition == condition; });
  return found == evos.end() ? nullptr : &*found;
}

// Starts the voltage times at 0 again, even for the same rules. Pointers in an earlier Progress
// lead into rules_ and are no longer valid afterwards.
void BlobEvoController::Load(const std::vector<BlobEvo>& evos) {
  rules_.clear();
  for (const BlobEvo& evo : evos) rules_.push_back({evo});
}

BlobEvoController::Progress BlobEvoController::EvaluateEvo(const BlobStatusData& status, float seconds) {
  Progress best;
  // Goes through all rules even when one is done, so that the voltage times keep moving.
  for (Rule& rule : rules_) {
    const BlobEvo& evo = rule.evo;
    float share = 0;
    if (evo.Condition == BlobEvoCondition::HEAT) share = status.Hotness / 100 / evo.Percent;
    if (evo.Condition == BlobEvoCondition::MOTION) share = status.Motion / 100 / evo.Percent;
    if (evo.Condition == BlobEvoCondition::COLD) share = status.Coldness / 100 / evo.Percent;
    if (evo.Condition == BlobEvoCondition::VOLTAGE) {
      // The borders don't count: a Percent of 0.5 with a Range of 0.25 needs more than 0.25 and
      // less than 0.75.
      const bool isRight = std::abs(status.Voltage - evo.Percent) < evo.Range;
      rule.time = std::max(0.0f, rule.time + (isRight ? seconds : -seconds));
      share = rule.time / evo.Time;
    }
    // On a tie the earlier rule stays, and with no share above 0 evo stays null.
    if (share > best.share) best = {&evo, share};
  }
  return best;
}

void ElementList::Fields(FieldVisitor& f) { f("m_Elements", m_Elements); }

const BlobDescription* ElementList::Find(const std::string& symbol) const {
  auto found = std::find_if(m_Elements.begin(), m_Elements.end(),
                            [&](const BlobDescription& element) { return element.Symbol == symbol; });
  return found == m_Elements.end() ? nullptr : &*found;
}

}  // namespace Periodo
