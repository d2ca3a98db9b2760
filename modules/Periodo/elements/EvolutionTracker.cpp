/*
 * Keeps the child's progress in persistentData_ and stores it as XML in the application's data
 * folder. LoadData reads the file once and arranges for Forget to save and drop the data when the
 * visit ends; changes in between stay in memory until a Save. The methods for the last used
 * element load on demand, whereas the others that touch the data expect OnCreate to have done so.
 * A wish to start over is looked for on creation and on each return from a pause.
 */
#include "modules/Periodo/elements/EvolutionTracker.h"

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

// The braces are evaluated before the assignment, so they still see the old count. From 0 the
// first call gives H and a count of 1, the next one P and 2.
void PersistentData::Clear() { *this = {ResetCount % 2 == 0 ? "H" : "P", false, {}, ResetCount + 1}; }

// Throws when the XML or its root can't be read. By the time a bad number throws, some members are
// already filled, so the caller has to discard the object.
void PersistentData::Parse(std::string_view text) {
  pugi::xml_document document;
  const pugi::xml_node root =
      document.load_buffer(text.data(), text.size()) ? document.child("PersistentData") : pugi::xml_node();
  if (!root) throw std::runtime_error("Malformed XML Document, resetting.");
  *this = {};
  LastUsedElement = root.child_value("LastUsedElement");
  if (LastUsedElement.empty()) LastUsedElement = "P";
  HasStartedBefore = root.child("HasStartedBefore").text().as_bool();
  ResetCount = root.child("ResetCount").text().as_int();
  for (pugi::xml_node number : root.child("EvolvedElements").children("int")) {
    // Text that isn't a number reads as 0 in pugixml, so this check catches it along with zero and
    // negative numbers.
    if (number.text().as_int() <= 0) throw std::runtime_error("Malformed XML Document, resetting.");
    EvolvedElements.push_back(number.text().as_int());
  }
}

// Parse looks for these same node names, so a name changed here has to change there too.
std::string PersistentData::ToText() const {
  pugi::xml_document document;
  pugi::xml_node root = document.append_child("PersistentData");
  root.append_child("LastUsedElement").text() = LastUsedElement.c_str();
  root.append_child("HasStartedBefore").text() = HasStartedBefore;
  pugi::xml_node numbers = root.append_child("EvolvedElements");
  for (int number : EvolvedElements) numbers.append_child("int").text() = number;
  root.append_child("ResetCount").text() = ResetCount;
  std::ostringstream text;
  document.save(text, "  ");
  return text.str();
}

void EvolutionTracker::Fields(FieldVisitor& f) {
  f.Operation("EvolveAll", this, &EvolutionTracker::EvolveAll);
  f.Operation("EvolveSome", this, &EvolutionTracker::EvolveSome);
}

// The data must be there first, because CheckPrefs may call Reset, which uses it unchecked.
void EvolutionTracker::OnCreate() {
  LoadData();
  CheckPrefs();
}
// The element the blob begins as counts as made, too.
void EvolutionTracker::OnStart() {
  if (Ref<BlobController> blob = BlobController::Instance())
    EvolveElement(blob->MainDescription->AtomicNumber);
}
void EvolutionTracker::OnDestroy() { Save(); }
void EvolutionTracker::OnPause(bool paused) {
  if (!paused) CheckPrefs();
}

static SavedFile File() { return SavedFile(Application::Where().data + "/PersistentData.xml"); }

void EvolutionTracker::LoadData() {
  if (persistentData_) return;
  persistentData_.emplace();
  Toolkit::Visit::AtEnd(&EvolutionTracker::Forget);
  bool wasDamaged = false;
  if (File().Read([](std::string_view text) { persistentData_->Parse(text); }, &wasDamaged)) return;
  // Drops whatever a failed Parse had already filled in.
  persistentData_.emplace();
  if (!wasDamaged)
    return Log::Info("Couldn't find file to load at path '" + File().Path() + "'. No big deal!");
  // The count was just set back to 0, so a damaged file leads to H and a count of 1, which is
  // saved at once. A missing file keeps the plain defaults and writes nothing here.
  persistentData_->Clear();
  Save();
}

// Does nothing once the data is forgotten, so OnDestroy may come after the end of the visit. Saved
// is called only when the write succeeded.
void EvolutionTracker::Save() {
  // If refused, the next save has it all.
  if (persistentData_ && File().Write(persistentData_->ToText())) kStartOver.Saved();
}

void EvolutionTracker::Forget() {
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
// Adds a number just once, which keeps the order of first making.
void EvolutionTracker::EvolveElement(int atomicNumber) {
  if (!ElementHasBeenEvolved(atomicNumber)) persistentData_->EvolvedElements.push_back(atomicNumber);
}

const std::string& EvolutionTracker::LastUsedElement() {
  LoadData();
  return persistentData_->LastUsedElement;
}
// Changes memory only; the symbol reaches the file with the next Save.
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
  // This remembered element is kept outside the saved data, so Reset alone would leave it.
  BlobController::savedMainDescription = Ref<BlobDescription>();
}

// Both ends are included: 1 and 3 give 1, 2, 3. A last below first leaves the list empty.
void EvolutionTracker::Evolve(int first, int last) {
  persistentData_->EvolvedElements.clear();
  for (int number = first; number <= last; ++number) persistentData_->EvolvedElements.push_back(number);
}

}  // namespace Periodo
