// Handlers of events that end in an exception, as programs of some languages tell the user what is wrong.
#pragma once

void RaiseWithHandler();         // when the present one is done
void EndHandler();               // raises it there
long CountOfCaughtExceptions();  // those that have reached the program itself
