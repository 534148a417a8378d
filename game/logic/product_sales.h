#pragma once

// One more for the pass, the trophies and the season, wherever it was sold.
void CountProductSale();
