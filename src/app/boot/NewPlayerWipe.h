#pragma once

// Who hasn't won the second level yet begins anew at every start, so that the first steps are always seen in one piece.
// Language and sound stay as they were. Any sign of a player who has more to lose spares the save.
void WipeSaveOfNewPlayer();
