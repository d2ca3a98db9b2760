/*
 * Stores one call that content connected to an event, and carries it out by the operation's name.
 * Run() picks the argument that m_Argument asks for; the other stored values are then ignored.
 */
#include "engine/ui/AuthoredEvent.h"

#include "engine/core/Log.h"

namespace engine {

void AuthoredCall::Fields(FieldVisitor& f) {
  f("m_Target", m_Target);
  f("m_Operation", m_Operation);
  f("m_Argument", m_Argument);
  f("m_Number", m_Number);
  f("m_Text", m_Text);
  f("m_Object", m_Object);
}

void AuthoredCall::Run(const engine::Argument& eventValue) const {
  Object* target = m_Target.Get();
  if (!target) return;
  engine::Argument argument;
  switch (m_Argument) {
    case AuthoredArgument::kNone:
      break;
    case AuthoredArgument::kEventValue:
      argument = eventValue;
      break;
    case AuthoredArgument::kNumber:
      argument = engine::Argument(m_Number);
      break;
    case AuthoredArgument::kText:
      argument = engine::Argument(m_Text);
      break;
    case AuthoredArgument::kObject:
      argument = engine::Argument(m_Object.Get());
      break;
  }
  try {
    if (!Call(*target, m_Operation, argument))
      Log::Error("An event calls \"" + m_Operation + "\", which " + target->Name() + " doesn't have.",
                 target);
  } catch (...) {
    // Nothing thrown by the operation gets past here, so the event's remaining calls and the
    // listeners added by code still get their turn.
    ReportException(target);
  }
}

}  // namespace engine
