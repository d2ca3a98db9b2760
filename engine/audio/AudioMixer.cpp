/*
 * Turns a mixer's named groups into a tree of buses and lets play drive their effects by parameter
 * name. A group asset asks its mixer for a bus, which is built on first use, parents first, with
 * one effect for each parameter of that group. effects_ runs parallel to m_Parameters, so a value
 * set before the bus exists is just stored and goes into the effect when that is made.
 */
#include "engine/audio/AudioMixer.h"

#include <algorithm>
#include <cmath>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/Bus.h"
#include "engine/audio/SoundMix.h"

namespace engine {

void AudioParameter::Fields(FieldVisitor& f) {
  f("name", name), f("group", group), f("effect", effect), f("value", value);
}

AudioGroup::AudioGroup(AudioMixer* mixer, std::string_view name) : m_Mixer(mixer), m_Group(name) {
  SetName(m_Group);
}
void AudioGroup::Fields(FieldVisitor& f) { f("m_Mixer", m_Mixer), f("m_Group", m_Group); }
std::shared_ptr<Bus> AudioGroup::GetBus() const {
  return m_Mixer ? m_Mixer->GetBus(m_Group.empty() ? Name() : m_Group) : nullptr;
}

void AudioMixer::Group::Fields(FieldVisitor& f) { f("name", name), f("parent", parent); }

AudioMixer::AudioMixer(std::vector<Group> groups, std::vector<AudioParameter> parameters)
    : m_Groups(std::move(groups)), m_Parameters(std::move(parameters)) {}
AudioMixer::~AudioMixer() = default;
void AudioMixer::Fields(FieldVisitor& f) { f("m_Groups", m_Groups), f("m_Parameters", m_Parameters); }

Ref<AudioGroup> AudioMixer::FindGroup(std::string_view name) {
  bool known = std::any_of(m_Groups.begin(), m_Groups.end(),
                           [&](const Group& g) { return g.name == name || g.parent == name; }) ||
               std::any_of(m_Parameters.begin(), m_Parameters.end(),
                           [&](const AudioParameter& p) { return p.group == name; });
  return known ? MakeAsset<AudioGroup>(this, name) : nullptr;
}

bool AudioMixer::SetFloat(std::string_view parameter, float value) {
  for (size_t i = 0; i < m_Parameters.size(); ++i) {
    // A value that isn't finite is refused like an unknown name: the old one stays and the result
    // is false.
    if (m_Parameters[i].name != parameter || !std::isfinite(value)) continue;
    m_Parameters[i].value = value;
    if (i < effects_.size() && effects_[i]) effects_[i]->value = value;
    return true;
  }
  return false;
}

bool AudioMixer::GetFloat(std::string_view parameter, float& value) const {
  for (const AudioParameter& p : m_Parameters)
    if (p.name == parameter) return value = p.value, true;
  return false;
}

std::shared_ptr<Bus> AudioMixer::GetBus(const std::string& group) {
  if (auto found = buses_.find(group); found != buses_.end()) return found->second;
  // With A under B and B under A, asking for A builds B first; B finds this null and becomes a
  // root, with A below it.
  buses_[group] = nullptr;  // for groups that are their own ancestors
  std::string parent;
  for (const Group& g : m_Groups)
    if (g.name == group) parent = g.parent;
  // A group without a parent goes under the bus with the empty name, the root of this mixer.
  auto bus = std::make_shared<Bus>(group.empty() ? nullptr : GetBus(parent));
  effects_.resize(m_Parameters.size());
  for (size_t i = 0; i < m_Parameters.size(); ++i) {
    if (m_Parameters[i].group != group) continue;
    bus->effects.push_back(BusEffect::Make(m_Parameters[i].effect, m_Parameters[i].value));
    // The bare pointer stays good because buses_ keeps the bus, which owns the effect.
    effects_[i] = bus->effects.back().get();
  }
  TheMix().Add(bus);
  return buses_[group] = std::move(bus);
}

double AudioClock::Now() { return static_cast<double>(TheMix().Now()) / kMixRate; }

}  // namespace engine
