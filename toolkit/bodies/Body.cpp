#include "toolkit/bodies/Body.h"

#include "engine/content/ByteReader.h"
#include "engine/content/ByteWriter.h"

namespace Toolkit {

using namespace engine;

void Body::Fields(FieldVisitor& f) {
  f("m_Bones", text_.bones), f("m_Sockets", text_.sockets), f("m_Parts", text_.parts);
  f("m_Shapes", text_.shapes), f("m_Colors", text_.colors);
  f("m_Cell", text_.cell), f("m_Error", text_.error), f("m_Longest", text_.longest);
  Premade::Fields(f);
}

std::string Body::Make() const {
  ByteWriter made;
  text_.Build().Write(made);
  return std::move(made.bytes);
}

void Body::OnLoaded() {
  if (m_Made) {
    ByteReader made(m_Made->Bytes());
    Read(made);
    m_Made = nullptr;
    text_ = {};
  }
  Mesh::OnLoaded();
}

}  // namespace Toolkit
