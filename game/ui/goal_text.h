#pragma once

// What is to be done once needs no number: "Brew a drip coffee 1×" becomes "Brew a drip coffee", and "1× vorbeischauen"
// becomes "Vorbeischauen".
std::string WithoutOnce(std::string goal);
