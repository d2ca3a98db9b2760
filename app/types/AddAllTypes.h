#pragma once

// Adds every class that content may name: those of the engine, the app and its modules. Adding them twice
// does nothing.
void AddAllTypes();
