#pragma once
// All elements, mixed from a few pieces: a body, what grows on it, a face, a colour. In content, a line each:
//
//   - H 1 at 1,1 Drop Ears Hands 2Smile 4FE0CF voice 1.12 HEAT He 0.6 COLD Mc 0.6 VOLTAGE K 0.7 2.5 0.35
//
// "magnetic", "radioactive", "corrosive" and "wet" may follow the colour.
#include "modules/Periodo/elements/BlobDescription.h"
#include "toolkit/visit/Visit.h"

namespace Periodo {

// The tones that follow from an element's one colour.
enum class Tone : int32_t { Own, Plain, Dark, Light, Accent };
Color ToneOf(const Color& color, Tone tone);

// What several elements have in common.
struct ElementBody {
  std::string name;
  Ref<BlobDescription> like;  // the fields of all that have it
  float top = 1, bend = 0;    // how high heads sit on it, and by how much they sink towards its sides
  float side = 1;             // how far out its sides are
  void Fields(engine::FieldVisitor& f);
};

struct ElementPart {
  struct Piece {
    BlobOutgrowthInstance instance;  // from the body's top or middle
    Tone tone = Tone::Own;
    bool mirror = false;
    void Fields(engine::FieldVisitor& f);
  };
  std::string name;
  bool onTop = false;
  std::vector<Piece> pieces;
  std::vector<Ref<engine::SceneObject>> attached;
  Ref<engine::Texture> texture;  // in place of the body's
  void Fields(engine::FieldVisitor& f);
};

struct ElementFace {
  std::string name;
  Ref<engine::SceneObject> face;
  void Fields(engine::FieldVisitor& f) { f("name", name), f("face", face); }
};

struct ElementLine {
  std::string text;
  void Fields(engine::FieldVisitor& f) { f("text", text); }
  void ReadText(std::string_view line) { text = line; }
};

class ElementList : public engine::Asset {
 public:
  static Ref<ElementList> Instance();  // the toy's, loaded once a visit

  void Fields(engine::FieldVisitor& f) override;
  Ref<BlobDescription> Find(const std::string& symbol);
  const std::vector<Ref<BlobDescription>>& All();  // by atomic number

 private:
  Ref<BlobDescription> Mix(const std::string& line) const;
  void AddPart(BlobDescription& element, const ElementBody& body, const std::string& name) const;
  std::vector<ElementBody> m_Bodies;
  std::vector<ElementPart> m_Parts;
  std::vector<ElementFace> m_Faces;
  std::vector<ElementLine> m_Elements;
  std::vector<Ref<BlobDescription>> all_;
  static inline Toolkit::PerVisit<Ref<ElementList>> instance_;
};

}  // namespace Periodo
