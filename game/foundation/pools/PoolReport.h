#pragma once

// Tells the developers which operation of the pools failed. Stands in a catch block: the pools never throw.
void ReportPoolFailure(const char* operation);
