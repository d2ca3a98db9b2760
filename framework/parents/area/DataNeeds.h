#pragma once
// What an element of the parents' area must have beside it for the look that it names, and what it may have.

namespace MirelParentsArea {

class ConfigElement;

// Warns of each that is missing: whoever packs the content reads it.
void CheckDataNeeds(const ConfigElement& element);

}  // namespace MirelParentsArea
