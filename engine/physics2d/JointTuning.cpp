/*
 * Turns a frequency and a damping ratio into the stiffness and damping that Box2D joints take. For
 * distance and weld joints a frequency of zero or less means rigid, not slack.
 */
#include "engine/physics2d/JointTuning.h"

namespace engine {

void TuneSpring(b2DistanceJoint& joint, float length, float frequency, float dampingRatio) {
  float stiffness = 0, damping = 0;
  if (frequency > 0)
    b2LinearStiffness(stiffness, damping, Strength(frequency), Strength(dampingRatio), joint.GetBodyA(),
                      joint.GetBodyB());
  joint.SetStiffness(stiffness);
  joint.SetDamping(damping);
  // With a new length the joint forgets the force that it holds against.
  length = std::max(b2_linearSlop, Strength(length));
  // A rigid joint has both limits at its length: 2 and 2 for length 2. A spring may stretch freely
  // between them.
  float least = frequency > 0 ? b2_linearSlop : length, most = frequency > 0 ? 1e30f : length;
  if (joint.GetLength() != length) joint.SetLength(length);
  if (joint.GetMinLength() == least && joint.GetMaxLength() == most) return;
  // Box2D clamps the least length to the current most. Going from 2 to 5 without opening the upper
  // limit first would leave the least at 2.
  joint.SetMaxLength(1e30f);
  joint.SetMinLength(least);
  joint.SetMaxLength(most);
}

void TuneSpring(b2WheelJoint& joint, float frequency, float dampingRatio) {
  float stiffness, damping;
  b2LinearStiffness(stiffness, damping, Strength(frequency), Strength(dampingRatio), joint.GetBodyA(),
                    joint.GetBodyB());
  joint.SetStiffness(stiffness);
  joint.SetDamping(damping);
}

void TuneSpring(b2WeldJoint& joint, float frequency, float dampingRatio) {
  float stiffness = 0, damping = 0;
  if (frequency > 0)
    b2AngularStiffness(stiffness, damping, Strength(frequency), Strength(dampingRatio), joint.GetBodyA(),
                       joint.GetBodyB());
  joint.SetStiffness(stiffness);
  joint.SetDamping(damping);
}

void TuneSpring(b2MouseJoint& joint, float frequency, float dampingRatio) {
  // Of the body alone, whatever it pulls against.
  float mass = joint.GetBodyB()->GetMass(), omega = 2 * b2_pi * Strength(frequency);
  // Mass times omega squared, the usual spring formula: 1 kg at 1 Hz needs about 39.5.
  joint.SetStiffness(Strength(mass * omega * omega));
  joint.SetDamping(Strength(2 * mass * Strength(dampingRatio) * omega));
}

}  // namespace engine
