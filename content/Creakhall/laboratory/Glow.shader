# Light on what lies behind it.

shader Creakhall Laboratory Glow
like Flat
blend add
