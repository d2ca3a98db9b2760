/*
 * Turns the bytes of one entry into objects in two passes over a single cursor, in_. The
 * constructor reads the table of texts, Make creates assets, scene objects and components in
 * stored order, and Fill reads their records in that same order, so the calls can't be swapped or
 * repeated. Stored references are indices into things_ and assets_, which is why a class that
 * isn't found still takes a slot, as null. RecordReader matches stored fields to those of the
 * class by name, and ReadValue converts a value or throws OtherType, which costs that value and
 * not the whole entry.
 */
#include "engine/content/ObjectReader.h"

#include "engine/content/ValueCode.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/scene/Component.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

// Bounds the recursion of MakeObject, so that damaged bytes can't use up the stack.
constexpr int kDeepest = 500;  // objects below each other; more is no real content

// Thrown when a stored value doesn't suit the field any more.
struct OtherType {};

struct StoredNumber {
  int64_t whole = 0;
  double real = 0;
};

// Gives both forms, so that a field that changed between whole and real still loads: 2.7 gives
// whole 2, and integer 3 gives real 3.0.
StoredNumber ReadNumber(ByteReader& in, ValueCode code) {
  if (code == ValueCode::kInteger) {
    int64_t value = in.Signed();
    return {value, static_cast<double>(value)};
  }
  double value = code == ValueCode::kFloat    ? in.Raw<float>()
                 : code == ValueCode::kDouble ? in.Raw<double>()
                                              : throw OtherType();
  // Casting a double outside the range of int64_t is undefined, so such a value gives whole 0. NaN
  // fails both comparisons and gives 0 too.
  return {value > -9e18 && value < 9e18 ? static_cast<int64_t>(value) : 0, value};
}

template <class T>
void Put(void* field, T value) {
  std::memcpy(field, &value, sizeof(T));
}

// Members are used as indices. Those of flags are single bits, and several may be set: they have a 4, and no
// 3 that isn't 1 and 2.
bool IsValueOf(const FieldType& type, int64_t value) {
  // Cuts a number to the size of the field, so that signed and unsigned forms compare equal: in
  // one byte, -1 and 255 are both 0xFF.
  const auto bits = [&](int64_t number) {
    return static_cast<uint64_t>(number) & (~uint64_t{0} >> (64 - 8 * type.size));
  };
  uint64_t all = 0;
  bool hasThree = false;
  for (const EnumName& member : type.enumNames()) {
    if (bits(member.value) == bits(value)) return true;
    hasThree |= member.value == 3;
    all |= bits(member.value);
  }
  // With members 1, 2 and 4, all is 7: 5 passes as 1 and 4, and 8 fails. With 0, 1 and 2, all is
  // 3, below 4, so just the members themselves pass.
  return !hasThree && all >= 4 && (bits(value) & ~all) == 0;
}

void PutFloats(ByteReader& in, ValueCode code, const FieldType& type, void* field) {
  // Unlike single numbers, these aren't converted: the stored code must be the very one for this
  // many floats.
  if (code != FloatsCode(type.floats)) throw OtherType();
  std::memcpy(field, in.Bytes(type.size).data(), type.size);
}

}  // namespace

// The stored fields are in the order in which the class names them, so that one look at the next one is
// enough. What is left, because the class has changed since, is looked up by name in a second pass.
class RecordReader : public FieldVisitor {
 public:
  RecordReader(ObjectReader& reader, ByteReader& in) : reader_(reader) {
    fields_.resize(in.Count(2));
    for (Stored& field : fields_) {
      field.name = reader.Text(in.Number());
      // The value stays undecoded here, because its type is known only when the class visits the
      // field of that name.
      field.bytes = in.Text();
    }
  }
  bool Finished() const { return next_ == fields_.size(); }
  void LookEverywhere() { everywhere_ = true; }

  void Visit(const char* name, void* field, const FieldType& type) override {
    if (everywhere_) return Search(name, field, type);
    // A stored field that doesn't match stays next, and the class's field keeps what it had. With
    // a, c stored and a, b, c in the class, b is passed over and c still matches. With a, x, c
    // stored and no x in the class, the pass stops at x, and c is left for Search.
    while (next_ < fields_.size() && std::strcmp(fields_[next_].name, name) == 0)
      Take(fields_[next_++], field, type);
  }
  void VisitFormer(const char* name, void* field, const FieldType& type) override {
    if (everywhere_) Search(name, field, type);
  }
  void ReportUnknown() const {
    for (size_t i = next_; i < fields_.size(); ++i)
      if (fields_[i].name)
        Log::Warning(std::string("Content has a field that is unknown here: ") + fields_[i].name,
                     reader_.filled_);
  }

 private:
  struct Stored {
    const char* name;
    std::string_view bytes;
  };
  void Search(const char* name, void* field, const FieldType& type) {
    // What lies before next_ was taken in the first pass.
    for (size_t i = next_; i < fields_.size(); ++i) {
      if (!fields_[i].name || std::strcmp(fields_[i].name, name) != 0) continue;
      Take(fields_[i], field, type);
      // Marks it as taken, so that ReportUnknown leaves it out.
      fields_[i].name = nullptr;
    }
  }
  void Take(const Stored& stored, void* field, const FieldType& type) {
    // The value has a reader of its own, so giving up halfway doesn't shift the fields after it.
    // Damage isn't caught here and ends the whole load.
    ByteReader in(stored.bytes);
    try {
      auto code = static_cast<ValueCode>(in.Byte());
      reader_.ReadValue(in, code, field, type);
    } catch (const OtherType&) {
      Log::Warning(std::string("Content has a value of another type for ") + stored.name, reader_.filled_);
    }
  }

  ObjectReader& reader_;
  std::vector<Stored> fields_;
  size_t next_ = 0;
  bool everywhere_ = false;
};

ObjectReader::ObjectReader(std::string_view bytes, FindAsset findAsset) : in_(bytes), findAsset_(findAsset) {
  texts_.resize(in_.Count(2));
  for (const char*& text : texts_) {
    std::string_view found = in_.Text();
    // The zero byte behind a text lets it serve as a C string in place, without a copy. So texts_
    // points into the caller's bytes.
    if (in_.Byte() != 0) ByteReader::Damaged();
    text = found.data();
  }
}

const char* ObjectReader::Text(uint64_t index) const {
  if (index >= texts_.size()) ByteReader::Damaged();
  return texts_[index];
}

void ObjectReader::Make(bool asTemplates) {
  assets_.resize(in_.Count());
  for (Ref<Asset>& asset : assets_) {
    const char* name = Text(in_.Number());
    const Type* type = Types::Find(name);
    if (type && type->make && !type->component) {
      Object* made = type->make();
      asset = dynamic_cast<Asset*>(made);
      // The class was found but makes no Asset. The slot stays null, and the later indices stay
      // right.
      if (!asset) delete made;
    }
    if (!asset) Log::Error(std::string("Content has an asset of an unknown class: ") + name);
  }
  size_t count = in_.Count(3);
  for (size_t i = 0; i < count; ++i) MakeObject(nullptr, asTemplates, 0);
}

void ObjectReader::MakeObject(SceneObject* parent, bool asTemplate, int depth) {
  if (depth > kDeepest) ByteReader::Damaged();
  SceneObject* object = World::NewAsleep(Text(in_.Number()), parent, asTemplate);
  if (!parent) roots_.push_back(object);
  // Numbered before its components and children: a root with one component and one child gives 0,
  // 1 and 2. Stored references count in this order, so the push can't move below the loops.
  things_.push_back(object);
  uint8_t flags = in_.Byte();
  World::SetActiveAsleep(*object, flags & kActive);
  // Keeps the layer within 0..31; a stored 33 would become 1.
  if (flags & kHasLayer) object->SetLayer(in_.Byte() & 31);
  if (flags & kHasTag) object->SetTag(Text(in_.Number()));
  if (flags & kHasPosition) object->SetLocalPosition(in_.Raw<Vector3>());
  if (flags & kHasRotation) object->SetLocalRotation(in_.Raw<Quaternion>());
  if (flags & kHasScale) object->SetLocalScale(in_.Raw<Vector3>());
  for (size_t components = in_.Count(); components > 0; --components) MakeComponent(*object);
  for (size_t children = in_.Count(3); children > 0; --children) MakeObject(object, asTemplate, depth + 1);
}

void ObjectReader::MakeComponent(SceneObject& owner) {
  // The lowest bit says whether it is enabled, the rest is the index of the class name: 7 is text
  // 3, enabled.
  uint64_t classAndEnabled = in_.Number();
  const char* name = Text(classAndEnabled >> 1);
  const Type* type = Types::Find(name);
  Component* made = nullptr;
  if (type && type->make && type->component) {
    made = World::AddAsleep(owner, *type);
    World::SetEnabledAsleep(*made, classAndEnabled & 1);
  } else {
    Log::Error(std::string("Content has a component of an unknown class: ") + name, &owner);
  }
  // Pushed even when null: things_ keeps its numbering, and Fill knows that there is a record to
  // skip.
  things_.push_back(made);
  components_.push_back(made);
}

void ObjectReader::Fill() {
  // Defaults go first, since a later OnReset would overwrite authored values. An exception from
  // one component is reported, and the others still get their turn.
  for (Component* component : components_) {
    if (!component) continue;
    try {
      component->OnReset();
    } catch (...) {
      ReportException(component);
    }
  }
  // The records follow each other without a mark of whose they are, so this order must be the one
  // in which Make filled the lists. The hooks below wait until all fields are filled.
  for (const Ref<Asset>& asset : assets_) FillFields(asset.Get());
  for (Component* component : components_) FillFields(component);
  // What is used comes before its users: the main asset uses the others.
  for (size_t i = assets_.size(); i-- > 0;) {
    if (!assets_[i]) continue;
    try {
      assets_[i]->OnLoaded();
    } catch (...) {
      ReportException(assets_[i].Get());
    }
  }
  for (Component* component : components_) {
    if (!component) continue;
    try {
      component->OnLoaded();
    } catch (...) {
      ReportException(component);
    }
  }
}

void ObjectReader::FillFields(Object* object) {
  filled_ = object;
  if (object) return ReadRecord(in_, [object](FieldVisitor& f) { object->Fields(f); });
  // There is no object, but its record must still be passed over, or the next object would read
  // it. The layout is the one that RecordReader's constructor reads.
  for (size_t fields = in_.Count(2); fields > 0; --fields) {
    in_.Number();
    in_.Text();
  }
}

// Visits the fields once when the stored order fits, and a second time only when something is
// left. An empty record returns before any visit, so its fields keep their values.
template <class Visit>
void ObjectReader::ReadRecord(ByteReader& in, const Visit& visit) {
  RecordReader record(*this, in);
  if (record.Finished()) return;
  visit(record);
  if (record.Finished()) return;
  record.LookEverywhere();
  visit(record);
  record.ReportUnknown();
}

void ObjectReader::ReadValue(ByteReader& in, ValueCode code, void* field, const FieldType& type) {
  // Comes before the switch, because it goes by the number of floats and not by kind.
  if (type.floats > 1) return PutFloats(in, code, type, field);
  switch (type.kind) {
    default:
      return PutWhole(field, type, ReadNumber(in, code).whole);
    case FieldKind::kFloat:
      return Put(field, static_cast<float>(ReadNumber(in, code).real));
    case FieldKind::kDouble:
      return Put(field, ReadNumber(in, code).real);
    case FieldKind::kEnum: {
      int64_t value = ReadNumber(in, code).whole;
      // A number that suits no member leaves the field as it was.
      if (!IsValueOf(type, value)) throw OtherType();
      return PutWhole(field, type, value);
    }
    case FieldKind::kString:
      if (code != ValueCode::kText) throw OtherType();
      *static_cast<std::string*>(field) = Text(in.Number());
      return;
    case FieldKind::kColor32:
      if (code != ValueCode::kColor32) throw OtherType();
      return Put(field, in.Raw<uint32_t>());
    case FieldKind::kReference:
      return ReadReference(in, code, field, type);
    case FieldKind::kList:
      if (code != ValueCode::kList && code != ValueCode::kEvenList) throw OtherType();
      return ReadList(in, code == ValueCode::kEvenList, field, type);
    case FieldKind::kRecord:
      if (code != ValueCode::kRecord) throw OtherType();
      return ReadRecord(in, [&](FieldVisitor& f) { type.fields(field, f); });
  }
}

void ObjectReader::ReadList(ByteReader& in, bool even, void* field, const FieldType& type) {
  size_t count = in.Count();
  // An even list stores one code for all its elements; otherwise a code stands before each
  // element.
  auto code = even ? static_cast<ValueCode>(in.Byte()) : ValueCode::kNone;
  type.resize(field, 0);  // old elements would show through
  type.resize(field, count);
  for (size_t i = 0; i < count; ++i)
    ReadValue(in, even ? code : static_cast<ValueCode>(in.Byte()), type.at(field, i), *type.element);
}

void ObjectReader::ReadReference(ByteReader& in, ValueCode code, void* field, const FieldType& type) {
  Object* target = nullptr;
  const char* component = nullptr;
  if (code == ValueCode::kThing) {
    uint64_t thing = in.Number();
    if (thing >= things_.size()) ByteReader::Damaged();
    // May be null, for a component whose class wasn't found; the field is then set to null.
    target = things_[thing];
  } else if (code == ValueCode::kOwnAsset) {
    uint64_t asset = in.Number();
    if (asset >= assets_.size()) ByteReader::Damaged();
    target = assets_[asset].Get();
  } else if (code == ValueCode::kAsset) {
    target = findAsset_(in.Raw<Hash128>());
    // Stored one higher, so that 0 can mean that no component is named: 5 is text 4.
    if (uint64_t text = in.Number()) component = Text(text - 1);
  } else if (code != ValueCode::kNone) {
    throw OtherType();
  }
  // When a component is named, the target itself isn't tried, as a field of a general type might
  // accept it. Without a name, a refused template falls through to the first component of its root
  // that the field accepts.
  if (!target || !component)
    if (type.assign(field, target)) return;
  // A template stands for the components of its root.
  if (auto root = dynamic_cast<SceneObject*>(target))
    for (Component* candidate : root->Components())
      if ((!component || std::strcmp(candidate->GetType().name, component) == 0) &&
          type.assign(field, candidate))
        return;
  // Nothing suited, so the field is cleared before the warning that Take logs.
  type.assign(field, nullptr);
  throw OtherType();
}

}  // namespace engine
