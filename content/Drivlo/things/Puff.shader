# Where something was thrown away: the ground cuts nothing off.
shader Drivlo Puff
like Flat
depth always
