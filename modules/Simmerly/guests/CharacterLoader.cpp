/*
 * Makes the guest from the template that CharacterToLoad picks, below its own object; at() throws
 * when the list is too short.
 */
#include "modules/Simmerly/guests/CharacterLoader.h"

#include "engine/scene/World.h"

namespace Simmerly {

void CharacterLoader::OnCreate() {
  engine::Instantiate(characters.at(static_cast<size_t>(CharacterToLoad)), &Owner());
}

}  // namespace Simmerly
