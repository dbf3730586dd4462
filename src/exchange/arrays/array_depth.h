// How deep arrays may nest: the system frees them one within the other, on a stack that has an end.
#pragma once

constexpr int MaxArrayDepth = 500;
