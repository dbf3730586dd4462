/* The version of the control, for its resources and its `Version` property. */
#define TROVEL_VERSION_NUMBERS 1, 0, 0, 0
#define TROVEL_VERSION_TEXT "1.0.0.0"
