"""Writes a base class for each automation interface whose members all answer E_NOTIMPL.

An automation object derives from it and overrides what works, so no member is ever stubbed by hand.
Arguments: the header that the IDL compiler generated, the header to write.
"""
import re
import sys

INTERFACE = re.compile(r'^(I\w+) : public IDispatch\n\{(.*?)^\};', re.M | re.S)
MEMBER = re.compile(r'virtual HRESULT STDMETHODCALLTYPE (\w+)\((.*?)\) = 0;', re.S)


def parameter_types(parameters):
    """The types alone: a parameter without a name is never reported as unused."""
    for parameter in parameters.split(','):
        declaration = ' '.join(parameter.split())
        if declaration:
            yield re.sub(r'\w+$', '', declaration).rstrip()


def base_class(interface, members):
    lines = ['template <class Base>', f'class NotImplemented{interface} : public Base {{', 'public:']
    for name, parameters in MEMBER.findall(members):
        types = ', '.join(parameter_types(parameters))
        lines.append(f'    HRESULT STDMETHODCALLTYPE {name}({types}) override {{ return E_NOTIMPL; }}')
    return '\n'.join(lines + ['};', ''])


source, target = sys.argv[1:]
with open(source) as header:
    classes = [base_class(*found) for found in INTERFACE.findall(header.read())]
if not classes:
    sys.exit(f'{source}: no automation interface found')
with open(target, 'w') as header:
    header.write('// Generated: automation interfaces whose members answer E_NOTIMPL until a class overrides them.\n'
                 '#pragma once\n\n#include "typelib/ovtrovel.h"\n\n' + '\n'.join(classes))
