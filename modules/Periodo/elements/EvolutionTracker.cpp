#include "modules/Periodo/elements/EvolutionTracker.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"

using namespace engine;

namespace Periodo {

std::string EvolutionTracker::DefaultPath() {
  return Application::Where().data + "/Periodo/PersistentData.xml";
}

EvolutionTracker::EvolutionTracker(std::string path) : path_(std::move(path)) {
  Load();
  if (Preferences::GetInt(kDeleteKey) == 0) return;
  Reset();
  Preferences::SetInt(kDeleteKey, 0);
}

void EvolutionTracker::Load() {
  try {
    std::optional<std::string> text = Files::Read(path_);
    if (!text) return;
    pugi::xml_document file;
    pugi::xml_node root =
        file.load_buffer(text->data(), text->size()) ? file.child("PersistentData") : pugi::xml_node();
    if (!root) {
      Log::Warning("[Periodo] The progress can't be read. It is kept as " + Files::PutAside(path_));
      return;
    }
    data_.LastUsedElement = root.child_value("LastUsedElement");
    data_.HasStartedBefore = root.child("HasStartedBefore").text().as_bool();
    data_.ResetCount = root.child("ResetCount").text().as_int();
    for (pugi::xml_node number : root.child("EvolvedElements").children("int"))
      if (!ElementHasBeenEvolved(number.text().as_int()))
        data_.EvolvedElements.push_back(number.text().as_int());
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Periodo] The progress can't be read now: ") + problem.what());
  }
}

void EvolutionTracker::Save() const {
  pugi::xml_document file;
  pugi::xml_node root = file.append_child("PersistentData");
  root.append_child("LastUsedElement").text() = data_.LastUsedElement.c_str();
  root.append_child("HasStartedBefore").text() = data_.HasStartedBefore;
  pugi::xml_node numbers = root.append_child("EvolvedElements");
  for (int number : data_.EvolvedElements) numbers.append_child("int").text() = number;
  root.append_child("ResetCount").text() = data_.ResetCount;
  std::ostringstream text;
  file.save(text, "  ");
  try {
    Files::Write(path_, text.str());
  } catch (const std::exception& problem) {
    Log::Error(std::string("[Periodo] The progress can't be saved now: ") + problem.what());
  }
}

bool EvolutionTracker::ElementHasBeenEvolved(int atomicNumber) const {
  return std::find(data_.EvolvedElements.begin(), data_.EvolvedElements.end(), atomicNumber) !=
         data_.EvolvedElements.end();
}

bool EvolutionTracker::EvolveElement(const std::string& symbol, int atomicNumber) {
  const bool isNew = !ElementHasBeenEvolved(atomicNumber);
  if (isNew) data_.EvolvedElements.push_back(atomicNumber);
  data_.LastUsedElement = symbol;
  data_.HasStartedBefore = true;
  Save();
  return isNew;
}

void EvolutionTracker::Reset() {
  const int count = data_.ResetCount;
  data_ = {count % 2 == 0 ? "H" : "P", false, {}, count + 1};
  Save();
}

}  // namespace Periodo
