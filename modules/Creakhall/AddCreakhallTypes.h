/*
 * Lets other code add this module's types without including its classes.
 */
#pragma once
namespace Creakhall {
void AddTypes();
}
