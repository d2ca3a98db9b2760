/*
 * Lists the settings of each particle module to a visitor, as pairs of a name and a reference to
 * the member, and reads a burst from a short text. What happens to a value is up to the visitor,
 * so the same list serves every use of it. A member that is not listed here is not seen by any
 * visitor, so a new setting needs its entry too. The modules hold values only; the particle
 * system's own methods act on them.
 */
#include "engine/particles/ParticleModules.h"

#include <stdexcept>

#include "engine/core/Text.h"
#include "engine/particles/ParticleSystem.h"

namespace engine {

void MainModule::Fields(FieldVisitor& f) {
  f("duration", duration), f("looping", looping), f("prewarm", prewarm), f("startDelay", startDelay);
  f("startLifetime", startLifetime), f("startSpeed", startSpeed), f("startSize", startSize);
  f("startRotation", startRotation), f("startColor", startColor), f("gravityModifier", gravityModifier);
  f("simulationSpace", simulationSpace), f("simulationSpeed", simulationSpeed), f("playOnAwake", playOnAwake);
  f("maxParticles", maxParticles), f("stopAction", stopAction), f("seed", seed);
}

void ParticleBurst::Fields(FieldVisitor& f) {
  f("time", time), f("count", count), f("cycles", cycles), f("interval", interval);
}

// Reads a time and then a number of particles: "1.5 2 .. 4" is a burst at 1.5 seconds of 2 to 4
// particles.
void ParticleBurst::ReadText(std::string_view text) {
  std::string trimmed = Trim(text);
  // Only the first space divides, so the number may contain spaces itself. Trimming comes before
  // this, or a leading space would be taken for the divider.
  size_t space = trimmed.find(' ');
  double seconds;
  if (space == std::string::npos || !ParseFloat(trimmed.substr(0, space), seconds))
    throw std::invalid_argument(Format("a burst needs a time and a number of particles: '{0}'", text));
  // Filled on the side, so that a count that cannot be read throws before this burst is changed.
  // Cycles and interval are not part of the text and return to their defaults.
  ParticleBurst read;
  read.time = static_cast<float>(seconds);
  read.count.ReadText(trimmed.substr(space + 1));
  *this = std::move(read);
}

void EmissionModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("rateOverTime", rateOverTime), f("rateOverDistance", rateOverDistance),
      f("bursts", bursts);
}

// The angle, the arc and the rotation are in degrees. The scale and position apply to places after
// they are drawn within the radius.
void ShapeModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("shape", shape), f("radius", radius), f("radiusThickness", radiusThickness);
  f("angle", angle), f("arc", arc), f("randomDirection", randomDirection);
  f("position", position), f("rotation", rotation), f("scale", scale);
}

void VelocityModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("x", x), f("y", y), f("z", z), f("speedModifier", speedModifier),
      f("space", space);
}

void ColorModule::Fields(FieldVisitor& f) { f("enabled", enabled), f("color", color); }
void SizeModule::Fields(FieldVisitor& f) { f("enabled", enabled), f("size", size); }
void RotationModule::Fields(FieldVisitor& f) { f("enabled", enabled), f("angularVelocity", angularVelocity); }

// Once there are sprites, they are the frames and the tiles no longer count.
void TextureSheetModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("tilesX", tilesX), f("tilesY", tilesY), f("sprites", sprites);
  f("frameOverTime", frameOverTime), f("cycles", cycles);
}

void CollisionModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("kind", kind), f("planes", planes), f("collidesWith", collidesWith),
      f("bounce", bounce);
  f("dampen", dampen), f("lifetimeLoss", lifetimeLoss), f("radiusScale", radiusScale);
}

void TriggerModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("colliders", colliders), f("enter", enter), f("radiusScale", radiusScale);
}

void SubEmitter::Fields(FieldVisitor& f) { f("system", system), f("moment", moment); }
void SubEmittersModule::Fields(FieldVisitor& f) { f("enabled", enabled), f("emitters", emitters); }

// The width and colour run along the band, from 0 at the particle's end to 1 at the oldest point.
void TrailModule::Fields(FieldVisitor& f) {
  f("enabled", enabled), f("ratio", ratio), f("lifetime", lifetime),
      f("minVertexDistance", minVertexDistance);
  f("widthOverTrail", widthOverTrail), f("colorOverTrail", colorOverTrail);
  f("inheritParticleColor", inheritParticleColor), f("dieWithParticles", dieWithParticles);
}

// The meshes and tumble matter only for the mesh look, the two scales only for the stretched one.
// The pivot shifts flat particles, in units of their own width and height.
void LookModule::Fields(FieldVisitor& f) {
  f("look", look), f("meshes", meshes), f("tumble", tumble), f("lengthScale", lengthScale),
      f("speedScale", speedScale);
  f("pivot", pivot);
}

}  // namespace engine
