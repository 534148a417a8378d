#pragma once

// What the player needs before the shop sells this look. Empty: nothing more.
std::string WhatSaleWaitsFor(int product);
