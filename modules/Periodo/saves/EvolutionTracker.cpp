/*
 * Keeps the child's progress in one static PersistentData and moves it to and from an XML file.
 * LoadData fills it at the first need and arranges for Forget to save and drop it when the visit
 * ends. Reading and Writing both go through PersistentData::Exchange, so a field's name stands in
 * one place for both directions. Methods that use the data without loading it count on OnCreate
 * having done so.
 */
#include "modules/Periodo/saves/EvolutionTracker.h"

#include <algorithm>
#include <pugixml.hpp>
#include <sstream>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/device/Application.h"
#include "engine/device/SavedFile.h"
#include "modules/Periodo/blob/BlobController.h"
#include "toolkit/saves/StartOver.h"
#include "toolkit/visit/Visit.h"

using namespace engine;

namespace Periodo {

static constexpr Toolkit::StartOver kStartOver{"periodo_delete_progress"};

// The right side is built from the old ResetCount before it is assigned. A count of 0 gives "H"
// and 1, the next reset gives "P" and 2.
void PersistentData::Clear() { *this = {ResetCount % 2 == 0 ? "H" : "P", false, {}, ResetCount + 1}; }

// --- The file

struct Reading {
  // A child that is missing reads as empty text, false or 0, as pugixml lets an empty node be
  // asked.
  pugi::xml_node root;
  void operator()(const char* name, std::string& text) const { text = root.child_value(name); }
  void operator()(const char* name, bool& value) const { value = root.child(name).text().as_bool(); }
  void operator()(const char* name, int& value) const { value = root.child(name).text().as_int(); }
  void operator()(const char* name, std::vector<int>& numbers) const {
    numbers.clear();
    // An entry that isn't a number becomes 0, which Parse then refuses.
    for (pugi::xml_node number : root.child(name).children("int")) numbers.push_back(number.text().as_int());
  }
};

struct Writing {
  // Each call appends a child, so the file has the order of Exchange.
  pugi::xml_node root;
  void operator()(const char* name, const std::string& text) {
    root.append_child(name).text() = text.c_str();
  }
  void operator()(const char* name, bool value) { root.append_child(name).text() = value; }
  void operator()(const char* name, int value) { root.append_child(name).text() = value; }
  void operator()(const char* name, const std::vector<int>& numbers) {
    pugi::xml_node list = root.append_child(name);
    for (int number : numbers) list.append_child("int").text() = number;
  }
};

// The fields are filled before they are checked, so after a throw the object may be half read and
// has to be replaced. An empty list of elements counts as whole; a number below 1 doesn't.
void PersistentData::Parse(std::string_view text) {
  pugi::xml_document document;
  Reading file;
  if (document.load_buffer(text.data(), text.size())) file.root = document.child("PersistentData");
  if (file.root) Exchange(file);
  const bool isWhole =
      std::all_of(EvolvedElements.begin(), EvolvedElements.end(), [](int number) { return number > 0; });
  if (!file.root || !isWhole) throw std::runtime_error("Malformed XML Document, resetting.");
  if (LastUsedElement.empty()) LastUsedElement = "P";
}

std::string PersistentData::ToText() const {
  pugi::xml_document document;
  Writing file{document.append_child("PersistentData")};
  // Exchange isn't const because Reading writes through it, hence the copy.
  PersistentData(*this).Exchange(file);
  std::ostringstream text;
  document.save(text, "  ");
  return text.str();
}

void EvolutionTracker::Fields(FieldVisitor& f) {
  f.Operation("EvolveAll", this, &EvolutionTracker::EvolveAll);
  f.Operation("EvolveSome", this, &EvolutionTracker::EvolveSome);
}

// Loading comes first: a wish to start over clears the data, which must exist by then.
void EvolutionTracker::OnCreate() {
  LoadData();
  CheckPrefs();
}
// The element the blob begins with counts as made, too.
void EvolutionTracker::OnStart() {
  if (Ref<BlobController> blob = BlobController::Instance())
    EvolveElement(blob->MainDescription->AtomicNumber);
}
void EvolutionTracker::OnDestroy() { Save(); }
// The wish to start over may have come up during the pause, so it is looked for on return.
void EvolutionTracker::OnPause(bool paused) { paused ? Save() : CheckPrefs(); }

static SavedFile File() { return SavedFile(Application::Where().data + "/PersistentData.xml"); }

void EvolutionTracker::LoadData() {
  if (persistentData_) return;
  // Made before the file is read, because Parse works on it in place. From here on further calls
  // return at once, so Forget is registered once until the data is dropped.
  persistentData_.emplace();
  Toolkit::Visit::AtEnd(&EvolutionTracker::Forget);
  bool wasDamaged = false;
  if (File().Read([](std::string_view text) { persistentData_->Parse(text); }, &wasDamaged)) return;
  // Throws away what a failed Parse may have left. Without a file the defaults stay, with an empty
  // LastUsedElement; a damaged file is replaced by a cleared one, which begins with "H".
  persistentData_.emplace();
  if (!wasDamaged)
    return Log::Info("Couldn't find file to load at path '" + File().Path() + "'. No big deal!");
  persistentData_->Clear();
  Save();
}

void EvolutionTracker::Save() {
  // Without loaded data nothing is written, so an existing file isn't overwritten with defaults.
  if (persistentData_) kStartOver.Saved(File().WriteOrHold(persistentData_->ToText()));
}

void EvolutionTracker::Forget() {
  // Has to come before the reset, after which Save would do nothing.
  Save();
  persistentData_.reset();
}

void EvolutionTracker::SaveFirstStart() {
  persistentData_->HasStartedBefore = true;
  Save();
}

bool EvolutionTracker::ElementHasBeenEvolved(int atomicNumber) const {
  const std::vector<int>& all = persistentData_->EvolvedElements;
  return std::find(all.begin(), all.end(), atomicNumber) != all.end();
}
void EvolutionTracker::EvolveElement(int atomicNumber) {
  // Keeps the list free of duplicates and in the order of making.
  if (!ElementHasBeenEvolved(atomicNumber)) persistentData_->EvolvedElements.push_back(atomicNumber);
}

const std::string& EvolutionTracker::LastUsedElement() {
  // These two are static and may be called before a tracker has been created, so they load for
  // themselves. The reference returned holds until Forget drops the data.
  LoadData();
  return persistentData_->LastUsedElement;
}
void EvolutionTracker::SetLastUsedElement(const std::string& symbol) {
  LoadData();
  persistentData_->LastUsedElement = symbol;
}

void EvolutionTracker::Reset() {
  persistentData_->Clear();
  Save();
}

void EvolutionTracker::CheckPrefs() {
  if (!kStartOver.IsWished()) return;
  Reset();
  // Otherwise the blob's remembered description would outlive the progress that was cleared.
  BlobController::savedMainDescription = Ref<BlobDescription>();
}

void EvolutionTracker::Evolve(int first, int last) {
  // Replaces the whole list, both ends included: 2 and 5 give 2, 3, 4, 5. It isn't written to the
  // file here, but at the next Save.
  persistentData_->EvolvedElements.clear();
  for (int number = first; number <= last; ++number) persistentData_->EvolvedElements.push_back(number);
}

}  // namespace Periodo
