/*
 * Declares helpers that play a clip, or a random one of several, without returning a player.
 */
#pragma once
#include <vector>

#include "engine/audio/AudioClip.h"

namespace Facelet {

void PlaySound(const engine::Ref<engine::AudioClip>& clip, float volume = 1, float pitch = 1);
// One of them.
void PlayAny(const std::vector<engine::Ref<engine::AudioClip>>& clips, float volume = 1, float pitch = 1);

}  // namespace Facelet
