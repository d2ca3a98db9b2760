# What is painted before the room, whatever stands there.

shader Creakhall Over
like Flat
depth off
