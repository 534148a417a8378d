#pragma once

// Leaves out a count of one: "Brew a drip coffee 1×" becomes "Brew a drip coffee", and "1× vorbeischauen" becomes
// "Vorbeischauen".
std::string WithoutOnce(std::string goal);
